#include "game/features/raids/PlunderInitialPromptItem.h"

#include "game/core/Debug.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/ui/AvatarComponent.h"

FIELDS(PlunderInitialPromptItem, Component, avatarComponent, nameText, timeText)

void PlunderInitialPromptItem::Show(const PlunderHistory& raid)
{
    Debug::Log("Plunder", Format("请求玩家Icon:{0}", raid.icon));
    avatarComponent->ShowAvatar(raid.icon, raid.url_icon);
    nameText->SetText(engine::RichText::Escape(raid.name));
    timeText->SetText(SharedTexts::GetPlunderTimeStr(double(TimerMgr::GetSeconds() - raid.start_time)));
}
