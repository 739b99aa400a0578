#include "game/map/widgets/FoldingPlaque.h"

#include "engine/scene/Area.h"
#include "engine/ui/TextStyle.h"

constexpr float turnTime = 0.12f, foldTime = 0.24f;
constexpr float rightEnd = 297, gap = 12;  // where the buttons begin, and the distance between them and the text
constexpr float tallHeight = 112, lowHeight = 76;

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
    float end = rightEnd;
    for (const Button* button : buttons) {
        if (!button->node->IsActive()) continue;
        const float width = button->node->area->Size().x;
        Anchored.x.set(*button->node, end - (width / 2));
        end -= width + gap;
    }
    words->area->SetSize({end - words->area->Anchored().x, words->area->Size().y});
}

void FoldingPlaque::Describe(Label* label, const std::string& words, bool isStamina)
{
    label->style = isStamina ? "map" : "note";
    label->SetColor(engine::TextStyle::Named(label->style).color);
    label->SetText(words);
}
