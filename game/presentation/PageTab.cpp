#include "game/presentation/PageTab.h"

#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(PageTab)

void PageTab::Created()
{
    icon->sprite = UISpriteAtlasMgr::LoadSprite(iconName);
    SetTitle(title);
    button->click.Add(this, [this] { chosen.Raise(); });
}

void PageTab::SetTitle(int32_t text)
{
    constexpr float besideText = 76;  // the icon, the gap and the margins
    for (Label* words : {label, lockLabel}) {
        words->SetText(text);
        Size.x.set(*words->node, std::min(words->PreferredSize().x + 4, Size.x.get(*node) - besideText));
    }
}

void PageTab::SetSelected(bool selected)
{
    image->sprite = UISpriteAtlasMgr::LoadSprite(selected ? "tab_button_active" : "tab_button_inactive");
    label->style = selected ? "tab" : "tab_off";
    label->SetColor(selected ? Color::Hex(0x6B4630) : Color::Hex(0xFFFFFF));
}

void PageTab::SetLocked(bool locked)
{
    lock->SetActive(locked);
    button->node->SetActive(!locked);
}
