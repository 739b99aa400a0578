#include "game/ui/FoldOutMenu.h"

#include "engine/scene/Area.h"
#include "game/ui/UIUtil.h"

COMPONENT(FoldOutMenu)

constexpr Color openColor = Color::Hex(0x914477);  // of the open menu's button and of the selected choice

static Image* FaceOf(const Button& button) { return button.node->Find("ButtonAnimation")->Get<Image>(); }

void FoldOutMenu::Begin(Button& filterButton, std::function<void(size_t choice)> chosen)
{
    opener = &filterButton;
    node->area->SetPivot({0.5f, 0}, engine::Area::Keep::Place);
    opener->click.Add(this, [this] { Fold(!isOpen); });
    for (Node* child : node->Children()) {
        auto* button = child->Get<Button>();
        if (!button) continue;
        button->click.Add(this, [chosen, choice = choices.size()] { chosen(choice); });
        choices.push_back(button);
    }
}

void FoldOutMenu::Show(size_t choice)
{
    for (Button* button : choices) {
        FaceOf(*button)->SetColor(button == choices[choice] ? openColor : Color::Hex(0xDFCCB3));
    }
    opener->node->GetWithin<Label>()->SetText(choices[choice]->node->GetWithin<Label>()->Text());
}

void FoldOutMenu::Close()
{
    Fold(false);
    node->SetActive(false);
}

void FoldOutMenu::Fold(bool out)
{
    isOpen = out;
    auto* group = node->GetOrAdd<Group>();
    group->blocksTouches = group->interactable = out;
    opener->node->Find("filterButtonTipImage")->SetAngles({0, 0, out ? -90.f : 90.f});
    Tweens::Kill(group);
    folding.Kill();
    node->SetActive(true);
    node->SetScale(out ? Vec3(foldedWidth, 0, 1) : Vec3(1, 1, 1));
    UIUtil::Tint(FaceOf(*opener), out ? openColor : Color::Hex(0x3B5489));
    Tweens::To(group, Alpha, out ? 1 : 0, out ? 0.16f : 0.15f);
    Sequence fold;
    fold.Append(Tweens::To(node, Scale, Vec3(1, 1.05f, 1), out ? 0.1f : 0.15f));
    fold.Append(Tweens::To(node, Scale.y, out ? 1 : 0, out ? 0.06f : 0.04f));
    folding = fold;
}
