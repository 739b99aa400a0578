// The animations of AnimMgr for chapters, from the opening banner to the page of results.
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/presentation/VFXMgr.h"

namespace {

constexpr Color white = Color::Hex(0xFFFFFF), unseen = Color::Hex(0xFFFFFF, 0);
constexpr Color yellow = Color::Hex(0xFFD247), unseenYellow = Color::Hex(0xFFD247, 0);

std::vector<Image*> PicturesOf(const Node* node) { return node->GetAllWithin<Image>(Node::Hidden::Skip); }

// The sign of a picture's scale, 1 or -1. Animations must keep it, because pictures with a negative scale are mirrored.
float SignOf(float scale) { return scale < 0 ? -1 : 1; }

// Animates all targets at the same time, together with the last element of the sequence.
template <class T, class V>
void JoinAll(Sequence sequence, const std::vector<T*>& all, const engine::Property<engine::Drawing, V>& property,
             const std::type_identity_t<V>& end, float seconds)
{
    for (T* one : all) sequence.Join(Tweens::To(one, property, end, seconds));
}

}  // namespace

void AnimMgr::PlayRechargeStrengthAnimation(Node* icon, Node* text, Label* desText)
{
    Node* description = desText->node;
    icon->SetScale(1);
    text->SetScale(1);
    description->SetScale(0);
    description->SetPosition({-12, 50, 0});
    desText->SetColor(unseenYellow);
    VFXMgr::PlayActivityCheckVFX(icon->WorldPosition());

    Sequence refill;
    AppendSteps(refill, icon, Scale, {{1.3f, 0.12f}, {1, 0.07f}});
    refill.Wait(0.15f).Append(Tweens::To(text, Scale, 1.5f, 0.2f)).Wait(0.215f);
    refill.Append(Tweens::To(text, Scale, 1, 0.07f));
    refill.Join(Tweens::To(description, Scale, 1.2f, 0.275f)).Join(Tweens::To(desText, Tint, yellow, 0.275f));
    refill.Append(Tweens::To(description, Position.y, 80, 0.75f));
    // The description fades as this pause begins.
    refill.Wait(0.565f).Join(Tweens::To(desText, Tint, unseenYellow, 0.185f));
}

// ---- in the chapter

void AnimMgr::PlayChapterSceneTipAnimation(Node* backTrans, Node* lingTrans, Callback callback)
{
    std::vector<Image*> back = PicturesOf(backTrans), decoration;
    if (lingTrans) decoration = PicturesOf(lingTrans);
    for (Image* picture : back) picture->SetColor(unseen);
    for (Image* picture : decoration) {
        picture->SetColor(unseen);
        picture->node->SetScale({1, 0.3f * SignOf(picture->node->Scale().y), 0});
    }
    backTrans->SetScale({0, 0.8f, 1});

    Sequence open;
    open.Append(Tweens::To(backTrans, Scale.x, 1.1f, 0.15f));
    JoinAll(open, back, Tint, white, 0.15f);
    open.Append(Tweens::To(backTrans, Scale.x, 1, 0.065f)).Join(Tweens::To(backTrans, Scale.y, 1.15f, 0.065f));
    JoinAll(open, decoration, Tint, white, 0.07f);
    for (Image* picture : decoration) {
        open.Join(Tweens::To(picture->node, Scale.y, 1.2f * SignOf(picture->node->Scale().y), 0.07f));
    }
    // A banner without decorations comes and goes by itself, so there is nothing to call back for.
    if (lingTrans && callback) open.Call(std::move(callback));
    open.Append(Tweens::To(backTrans, Scale.y, 1, 0.05f));
    for (Image* picture : decoration) {
        open.Join(Tweens::To(picture->node, Scale.y, SignOf(picture->node->Scale().y), 0.1f));
    }
}

void AnimMgr::PlayChapterSceneTipAnimation2(Node* tran, Callback callback)
{
    auto* label = tran->Get<Label>();
    std::vector<Image*> pictures = PicturesOf(tran);
    label->SetColor(unseenYellow);
    for (Image* picture : pictures) {
        picture->SetColor(unseenYellow);
        picture->node->SetScale({0.3f * SignOf(picture->node->Scale().x), 1, 1});
    }
    Sequence open;
    open.Append(Tweens::To(label, Tint, yellow, 0.235f));
    JoinAll(open, pictures, Tint, yellow, 0.235f);
    for (Image* picture : pictures) {
        open.Join(Tweens::To(picture->node, Scale.x, 1.2f * SignOf(picture->node->Scale().x), 0.153f));
    }
    open.Wait(0.5f);  // the pictures shrink to their size as this pause begins
    for (Image* picture : pictures) {
        open.Join(Tweens::To(picture->node, Scale.x, SignOf(picture->node->Scale().x), 0.083f));
    }
    if (callback) open.OnComplete(std::move(callback));
}

void AnimMgr::PlayChapterStartCountdown(Label* text, Callback callback)
{
    text->SetColor(unseenYellow);
    text->node->SetScale(2);
    Sequence digit;
    digit.Append(Tweens::To(text, Tint, yellow, 0.165f)).Join(Tweens::To(text->node, Scale, 1, 0.165f));
    digit.Wait(0.15f).Append(Tweens::To(text, Tint, unseenYellow, 0.165f));
    if (callback) digit.OnComplete(std::move(callback));
}

// ---- the page of results

void AnimMgr::PlayChapterOverBackGroundAnimation(Node* trans, Callback callback)
{
    std::vector<Image*> pictures = PicturesOf(trans);
    for (Image* picture : pictures) picture->SetColor(unseen);
    Sequence open;
    open.Append(Tweens::To(trans, Scale.x, 0.8f, 0.15f)).Join(Tweens::To(trans, Scale.y, 1.2f, 0.15f));
    JoinAll(open, pictures, Tint, white, 0.15f);
    open.Wait(0.1f);
    if (callback) open.Call(std::move(callback));
    open.Append(Tweens::To(trans, Scale.x, 1, 0.065f)).Append(Tweens::To(trans, Scale.y, 1, 0.05f));
}

void AnimMgr::PlayerChapterOverTitleAnimation(const ChapterOverTitle& title, Callback callback)
{
    Node *back = title.titleBg->node, *text = title.titleText->node;
    for (Image* picture : title.images) picture->SetColor(unseen);
    Sequence open;
    open.Append(Tweens::To(title.titleBg, Tint, white, 0.15f));
    open.Join(Tweens::To(back, Scale, Vec3(1.2f, 0.8f, 1), 0.15f));
    open.Append(Tweens::To(back, Scale, Vec3(1, 1.1f, 1), 0.067f));
    JoinAll(open, title.images, Tint, white, 0.12f);
    for (Image* picture : title.images) open.Join(Tweens::To(picture->node, Scale, 1.2f, 0.12f));
    open.Insert(0.27f, Tweens::To(back, Scale.y, 1, 0.05f));
    if (title.isWon) {
        open.Call(text, [text] { VFXMgr::PlayPassChapterVFX(text->WorldPosition() + Vec3(0, -1)); });
    }
    for (Image* picture : title.images) {
        open.Insert(0.32f, Tweens::To(picture->node, Scale, 0.9f, 0.05f));
        open.Insert(0.42f, Tweens::To(picture->node, Scale, 1, 0.05f));
    }
    open.Insert(0.47f, Tweens::To(text, Scale, 0.8f, 0.115f)).Join(Tweens::To(title.titleText, Alpha, 1, 0.115f));
    open.Append(Tweens::To(text, Scale, 1, 0.115f));
    if (callback) open.OnComplete(std::move(callback));
}

void AnimMgr::PlayerChapterOverContinueButton(Node* trans, Callback callback)
{
    std::vector<Image*> pictures = PicturesOf(trans);
    for (Image* picture : pictures) Alpha.set(*picture, 0);
    Sequence pop;
    pop.Append(Tweens::To(trans, Scale, 1.2f, 0.115f));
    JoinAll(pop, pictures, Alpha, 1, 0.115f);
    pop.Append(Tweens::To(trans, Scale, 1, 0.07f));
    if (callback) pop.OnComplete(std::move(callback));
}
