#include "game/features/handbook/MonsterTypeTag.h"

#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(MonsterTypeTag, Component, type, tagButton, image, tagImage, tagText)

void MonsterTypeTag::Created()
{
    tagText->SetText(SharedLooks::MonsterTypeString(Type()));
    tagImage->sprite = SharedLooks::MonsterTypeSprite(Type());
    tagButton->click.Add(this, [this] { Event_OnTagButtonClick.Raise(*this); });
}

void MonsterTypeTag::SetIsClick(bool on)
{
    isClick = on;
    image->sprite = UISpriteAtlasMgr::LoadSprite(on ? "tab_button_active" : "tab_button_inactive");
    const Color color = Color::Hex(0xFFFFFF, on ? 1 : 0.5f);
    tagImage->SetColor(color);
    tagText->SetColor(color);
}
