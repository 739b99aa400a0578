#include "game/features/tutorial/TutorialTipObject.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/MapMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

COMPONENT(TutorialTipObject)

namespace {

PerGame<Ref<TutorialTipObject>> shown;

bool HoldsADragon(const MapObject& ball)
{
    const auto* contents = ball.node->Get<TrophyBall>();
    return contents && std::ranges::any_of(contents->TrophyBallData().object_list, [](const MapObjectGameData& one) {
               const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(one.id);
               return row && row->detachGrid && Handbook(row->illustration) == Handbook::Monster;
           });
}

}  // namespace

void TutorialTipObject::OnTake()
{
    MapMgr::Event_MapObjectRemove().Add(this, [this](const MapObject* removed) {
        bool isOpened = removed == object.Get() && !MapMgr::IsMapClearing();
        if (isOpened) AnalyticsModel::UserDefineEvent(SelfEvent::Player_First_Click_Challenge_Reward_Ball);
    });
}

void TutorialTipObject::ShowTip()
{
    if (shown() && shown()->object) return;
    for (MapObject* ball : MapMgr::GetBothMapObjectEntityByObjectType()) {
        if (!HoldsADragon(*ball)) continue;
        shown() = Over<TutorialTipObject>(*ball, "TutorialTipObject");
        return;
    }
}
