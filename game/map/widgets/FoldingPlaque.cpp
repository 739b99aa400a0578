#include "game/map/widgets/FoldingPlaque.h"

#include "engine/scene/Area.h"
#include "engine/ui/TextStyle.h"

namespace {
constexpr float turnTime = 0.12f, foldTime = 0.24f;
constexpr float textEnd = 297, gap = 12;  // where a text without buttons ends, and its distance from a button
constexpr float tallHeight = 112, lowHeight = 76;
}  // namespace

bool FoldingPlaque::Turn(Group* plaque, Node* arrow)
{
    Node* body = plaque->node;
    if (Tweens::IsTweening(body) || Tweens::IsTweening(arrow)) return false;
    bool folds = body->IsActive();
    Tweens::To(arrow, Rotation, folds ? 0 : -180, turnTime).OnComplete(body, [=] {
        body->SetActive(true);
        const auto ease = folds ? Ease::InBack : Ease::OutBack;
        Tweens::To(plaque, Alpha, folds ? 0 : 1, foldTime).From(folds ? 1 : 0).Ease(ease);
        Tweens::To(body, Scale, Vec3(folds ? 0 : 1, 1, 1), foldTime)
            .From(Vec3(folds ? 1 : 0, 1, 1))
            .Ease(ease)
            .OnComplete(body, [=] { body->SetActive(!folds); });
    });
    return true;
}

void FoldingPlaque::SetTall(const Group* plaque, bool isTall)
{
    engine::Area& picture = *plaque->node->Find("plaque")->area;
    picture.SetSize({picture.Size().x, isTall ? tallHeight : lowHeight});
}

void FoldingPlaque::FitWords(Node* words, std::initializer_list<const Button*> buttons)
{
    words->area->SetPivot({0, 0.5f}, engine::Area::Keep::Place);
    float end = textEnd;
    for (const Button* button : buttons) {
        const engine::Area& place = *button->node->area;
        if (button->node->IsActive()) end = std::min(end, place.Anchored().x - (place.Size().x / 2) - gap);
    }
    words->area->SetSize({end - words->area->Anchored().x, words->area->Size().y});
}

void FoldingPlaque::Describe(Label* label, const std::string& words, bool isStamina)
{
    label->style = isStamina ? "map" : "note";
    label->SetColor(engine::TextStyle::Named(label->style).color);
    label->SetText(words);
}
