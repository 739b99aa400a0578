#include "game/ui/FoldOutMenu.h"

#include "engine/scene/Area.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(FoldOutMenu, Component)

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
        button->node->Find("ButtonAnimation")->Get<Image>()->sprite =
            UISpriteAtlasMgr::LoadSprite(button == choices[choice] ? "chosen_bg" : "row_bg");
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
    Tweens::Kill(node);
    node->SetActive(true);
    node->SetScale({1, out ? 0.f : 1.f, 1});
    Tweens::To(group, Alpha, out ? 1.f : 0.f, 0.16f);
    Tweens::To(node, Scale.y, out ? 1.f : 0.f, 0.16f).Ease(out ? Ease::OutBack : Ease::InBack);
}
