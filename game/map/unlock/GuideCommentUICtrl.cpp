#include "game/map/unlock/GuideCommentUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/map/unlock/MapUnlock.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/tables/MapRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(GuideCommentUICtrl)

void GuideCommentUICtrl::OnCreate()
{
    recieveButton->click.Add(this, &GuideCommentUICtrl::OnRecieveClick);
    CommonObjectMgr::GetObjectCtrl()->Event_OnComment.Add(this, [this](bool wantsTo) {
        AnalyticsModel::UserDefineEvent(
            wantsTo ? SelfEvent::GUIDE_COMMENT_CLICK_COMMENT : SelfEvent::GUIDE_COMMENT_CLICK_CONFIRM, land->id);
        if (wantsTo) ZendraGameCallNative::GoToRate();
    });
}

void GuideCommentUICtrl::Open(const MapUnlockData& land)
{
    if (auto* panel = UIMgr::ShowUI<GuideCommentUICtrl>(UIDef::GuideCommentUI)) panel->Fill(land);
}

void GuideCommentUICtrl::Fill(const MapUnlockData& opened)
{
    land = &opened;
    AnalyticsModel::UserDefineEvent(SelfEvent::GUIDE_COMMENT_UI_SHOW, land->id);
    recieveButton->interactable = true;
    auto icon = UISpriteAtlasMgr::LoadSprite(engine::ToText(land->commentReward.at(0)));
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, icon, {149.6f, 111.1f});
    countText->SetText(Format("x{0}", land->commentReward.at(1)));
}

void GuideCommentUICtrl::OnRecieveClick()
{
    recieveButton->interactable = false;
    AnalyticsModel::UserDefineEvent(SelfEvent::GUIDE_COMMENT_CLICK_RECIEVE, land->id);
    MapUnlock::GivePresent(*land);
    CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = land->commentReward.at(0), .count = land->commentReward.at(1)}},
                                             Alive(this, [this] { Hide(); }), GetObjectUICtrl::Rarity::Ignore,
                                             GetObjectUIType::Comment);
}
