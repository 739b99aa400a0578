#include "game/map/input/TapResponse.h"

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/EasterEggsDialogue.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/LockedObject.h"
#include "game/map/loot/SpecialBall.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/widgets/AttackSight.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

struct State {
    Event<> portalBeClick;
};
PerGame<State> S;

// Balls burst like bubbles.
void PlaySound(const MapObject& object)
{
    switch (object.ObjectType()) {
        case MapObject::OBJECT_TYPE_TROPHY_BALL:
        case MapObject::OBJECT_TYPE_BATTER_BALL:
        case MapObject::OBJECT_TYPE_PURIFY_BALL:
            return SoundMgr::PlayClickBubble();
    }
    bool isBall = object.Id() == MapObject::OBJECT_ID_SPECIAL_BALL || object.Id() == MapObject::OBJECT_ID_EXCHANGE_ITEM;
    isBall ? SoundMgr::PlayClickBubble() : SoundMgr::PlayClickItem();
}

void Bounce(MapObject& object) { AnimMgr::PlayClickAnimation(object.EntityNode()); }

void ClickTrophyBall(MapObject& ball)
{
    if (!PlayerProfile::LoadFristTipBall()) {
        PlayerProfile::SaveFristTipBall(1);
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_CLICK_TROPHY_BALL);
    }
    Bounce(ball);
    if (auto* contents = ball.node->Get<TrophyBall>()) contents->OnTrophyBallClick();
}

void ClickMagicBook(MapObject& book)
{
    Bounce(book);
    UIMgr::ShowUI(UIDef::AncientGodGuideUI);
    book.tip.SetShouldShowGodTip(false);
    if (InChapter()) ChapterModel::CurrentChapterInfo()->is_ancient_god = 1;
}

void ClickSource(MapObject& object)
{
    const TapEventData* row = TableDataMgr::GetSingleTapEventData(object.Id());
    if (!row) return Debug::Log("Plunder", Format("点击事件物品id:{0} 点击事件表中不存在", object.Id()));
    if (object.mapObjectStatus != MAP_OBJECT_STATUS::Lock) return object.tap.ClickOutPut();
    LockedObject::OfferTreasure(object);
}

}  // namespace

Event<>& TapResponse::Event_PortalBeClick() { return S().portalBeClick; }

void TapResponse::ClickInPeriodTimeLiftUp(MapObject& object)
{
    if (object.currentMergeState == MergeState::MergeAnimation) return;
    if (object.Id() == MapObject::EVENTOBJECT_PORTAL_ID) return Event_PortalBeClick().Raise();
    PlaySound(object);
    if (auto* talk = EasterEggsDialogue::Of(object)) return talk->OnNextDailogueButtonClick();
    switch (object.Id()) {
        case MapObject::OBJECT_ID_EXCHANGE_ITEM:
            return ExchangeActivityModel::OnExchangeActivityItemClick(object);
        case MapObject::OBJECT_ID_SPECIAL_BALL:
            return object.node->Get<SpecialBall>()->OnSpecialBallClick();
        case MapObject::OBJECT_ID_MAGIC_BOOK:
            return ClickMagicBook(object);
    }
    switch (object.ObjectType()) {
        case MapObject::SleepBuilding_ObjectType:
            Bounce(object);
            return object.sleepBuilding.ClickSleepBuilding();
        case MapObject::OBJECT_TYPE_TROPHY_BALL:
            return ClickTrophyBall(object);
        case MapObject::OBJECT_TYPE_BATTER_BALL:
            return object.node->Get<Batterball>()->OnBatterballClick();
    }
    if (object.BasicData().canClick) {
        ClickSource(object);
    } else {
        Bounce(object);
    }
}

bool TapResponse::CanDoubleClick(const MapObject& object) { return MonsterWork::OrderFor(object); }

void TapResponse::DoubleClick(MapObject& object)
{
    if (!CanDoubleClick(object)) return;
    Debug::Log("触发双击");
    BehaviourOfObjects work = MonsterWork::WorkAt(object);
    if (work == BehaviourOfObjects::Collect) return object.harvest.FindOneMonsterCollect();
    bool isFight = work == BehaviourOfObjects::NormalAttack;
    if (!isFight) VFXMgr::PlayDoubleClickVFX(object);
    if (MonsterWork::CallTo(object) && isFight) AttackSight::Show(object);
}
