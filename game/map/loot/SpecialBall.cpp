#include "game/map/loot/SpecialBall.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimeUtil.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/loot/BuySpecialUI.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/LockedObject.h"
#include "game/map/MapCamera.h"
#include "game/map/MapRules.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

using engine::ToText;

COMPONENT(SpecialBall)

constexpr const char* closedBall = "73101";  // the ball's id, which names its picture and the node that shows it
constexpr const char* paidBall = "73101_1";

void SpecialBall::OnTake()
{
    specialNeedDiamondCount = 0;
    // The countdown and the content stay hidden in raids, where SpecialBallInit is not called.
    specialCountdownUI->SetActive(false);
    node->FindBelow("Icon")->Get<SpriteView>()->SetSprite({});
    node->FindBelow(closedBall)->Get<SpriteView>()->SetSprite(Sprites::Get(closedBall));
    clickToCollectUI = {};
}

void SpecialBall::SpecialBallInit(int32_t itemID, int32_t needDiamondCount)
{
    auto& ball = *node->Get<MapObject>();
    ball.specialBallContent = itemID;
    specialNeedDiamondCount = needDiamondCount;
    auto* icon = node->FindBelow("Icon")->Get<SpriteView>();
    icon->SetSprite(Sprites::Get(ToText(itemID)));
    UIUtil::FitIntoSquare(*icon, 80, icon->node->Parent()->Get<SpriteView>()->LocalBounds().Middle());

    auto left = float(ball.life.SurvivalTime());
    // The life time that was drawn for this ball is not kept, so the bar compares the time left with a new draw.
    auto whole = float(MapObject::Draw(ball.BasicData().liveTime));
    slider->SetValueWithOutAnimation(whole > 0 ? std::max(1 - left / whole, 0.f) : 1);
    slider->totalTime = left;
    slider->SetValue(1);
    ShowItem();
}

void SpecialBall::Restored() { SpecialInit(node->Get<MapObject>()->specialBallContent); }

void SpecialBall::SpecialInit(int32_t itemID)
{
    const MergeEventData* offer = nullptr;
    for (const MergeEventData* row : TableDataMgr::Get<MergeEventData>().All()) {
        if (row->targetID == itemID) offer = row;
    }
    if (!offer) return Debug::LogErrorFormat("No merge makes the {0} of a special ball", itemID);
    SpecialBallInit(itemID, offer->specialNeedDiamond);
}

// Shows a countdown over a ball that has not been paid for. Over a paid one, a tip asks the player to open it.
void SpecialBall::ShowItem()
{
    auto& ball = *node->Get<MapObject>();
    bool isLocked = ball.mapObjectStatus == MAP_OBJECT_STATUS::Lock;
    specialCountdownUI->SetActive(isLocked);
    ball.EntityNode()->Get<SpriteView>()->SetSprite(Sprites::Get(isLocked ? closedBall : paidBall));
    if (isLocked || clickToCollectUI) return;
    clickToCollectUI = ClickToCollectTip::Show(ball, L10NMgr::GetText(Words::Surprise), SenceTipEnum::TextAndIcon);
}

void SpecialBall::LateUpdate()
{
    if (!specialCountdownUI->IsActive()) return;
    specialCountdownUI->SetScale(MapCamera::Instance()->SignScale());
    countdownText->SetText(TimeUtil::ConvertSecondsToDateTimeString(node->Get<MapObject>()->life.SurvivalTime()));
}

void SpecialBall::OnSpecialBallClick()
{
    auto& ball = *node->Get<MapObject>();
    if (ball.mapObjectStatus == MAP_OBJECT_STATUS::Normal) return DisplaySpecialBall();
    if (ball.mapObjectStatus != MAP_OBJECT_STATUS::Lock) return;
    if (specialNeedDiamondCount == 0)
        return Debug::LogErrorFormat("A special ball has no price: {0}", ball.specialBallContent);
    auto* offer = UIMgr::ShowUI<BuySpecialUI>(UIDef::BuySpecialUI);
    if (!offer) return;
    offer->RefreshUI(specialNeedDiamondCount, float(ball.life.SurvivalTime()), ball.specialBallContent);
    offer->SetDetail(Alive(this, [this] { UnlockCallback(); }));
}

void SpecialBall::UnlockCallback()
{
    auto& ball = *node->Get<MapObject>();
    if (InFestival()) {
        if (LockedObject::CanPay(specialNeedDiamondCount)) MapRules::Here().OpenBall(ball, specialNeedDiamondCount);
    } else if (LockedObject::Unlock(ball, specialNeedDiamondCount, GameProto::ECMT_SYNTHESIS_THINGS)) {
        Unlocked();
    }
}

void SpecialBall::Unlocked()
{
    auto& ball = *node->Get<MapObject>();
    ball.life.SurvivalTimeClear();  // a ball that has been paid for stays until the player opens it
    Deeds::Tell({Deed::TapGave, ball.Id()});
    const MapObjectData* item = TableDataMgr::GetSingleMapObjectData(ball.specialBallContent);
    if (OnIsland()) AnalyticsModel::UserDefineEvent(SelfEvent::SPECIAL_OFFER_BUY, item ? item->objectType : 0);
    ShowItem();
}

// Removes the ball first, so that what it held can take its cell.
void SpecialBall::DisplaySpecialBall()
{
    auto& ball = *node->Get<MapObject>();
    const MapObjectData* item = TableDataMgr::GetSingleMapObjectData(ball.specialBallContent);
    if (!item) return Debug::LogErrorFormat("There is no map object with the id {0}", ball.specialBallContent);
    Deeds::Tell({Deed::TapGave, ball.Id()});
    VFXMgr::PlayBatterballVFX(ball.node->WorldPosition(), "MapEffect");
    Vec3 from = ball.node->WorldPosition();
    ObjectReport report;
    report.Remove(ball);
    MapPlacing::RemoveMapObjectEntity(ball);
    Deliver({item->id}, from, report);
    if (GlobalVariable::IsMiracleItem(item->id)) {
        AnalyticsModel::UserDefineEvent(SelfEvent::MIRACLE_ITEM, item->id);
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_DELETE);
}
