#include "game/map/entities/ObjectTip.h"

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapBuild.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/map/widgets/FirstTaps.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// Values of TapEventData::showArrow and HarvestEventData::harvestTip.
enum TipMode { Never, FirstTime, Always, BeginnersFirstTime, Beginners };

constexpr int32_t beginnerLevel = 14;
constexpr float briefly = 5;  // seconds

struct Invitation {
    int32_t mode = Never;
    int32_t text = 0;
};

Invitation InvitationOf(const MapObject& object)
{
    if (object.BasicData().canClick) {
        const TapEventData* tap = TableDataMgr::GetSingleTapEventData(object.Id());
        return {tap ? tap->showArrow : Never, Words::TapMe};
    }
    const HarvestEventData* harvest =
        object.BasicData().canHarvest ? TableDataMgr::GetSingleHarvestEventData(object.Id()) : nullptr;
    return {harvest ? harvest->harvestTip : Never, Words::HarvestMe};
}

}  // namespace

void ObjectTip::Show(const std::string& text, SenceTipEnum kind)
{
    HideTip();
    clickToCollectTip = ClickToCollectTip::Show(object, text, kind);
}

void ObjectTip::ShowMapObjectTip()
{
    if (InRaid() || !object.IsOnLivingLand()) return;
    if (object.IsSpilledHeap()) {
        return Show("x" + engine::ToText(object.remain_amount), SenceTipEnum::TextAndIcon);
    }
    if (object.Id() == MapObject::EVENTOBJECT_PORTAL_ID)
        return Show(L10NMgr::GetText(Words::TapMe), SenceTipEnum::Text);
    bool isPlayed = OnIsland() || InChapter() || InFestival();
    if (MapBuild::IsMapInitialzeLoading() || !isPlayed) return;
    Invitation invitation = InvitationOf(object);
    bool forBeginners = invitation.mode == BeginnersFirstTime || invitation.mode == Beginners;
    if (invitation.mode == Never || (forBeginners && PlayerData::Level() > beginnerLevel)) return;
    Show(L10NMgr::GetText(invitation.text), SenceTipEnum::TextAndIcon);
    if (invitation.mode == Always || invitation.mode == Beginners) return;
    if (FirstTaps::AlreadyClickTip(object.Id())) {
        HideTipSoon();
    } else {
        FirstTaps::AddClickTip(object.Id());
    }
}

void ObjectTip::HideTip()
{
    if (clickToCollectTip) clickToCollectTip->Hide();
}

void ObjectTip::HideTipSoon()
{
    if (clickToCollectTip) clickToCollectTip->HideAfterDelay(briefly);
}

void ObjectTip::SetShouldShowGodTip(bool shows)
{
    shouldShowGodTip = shows;
    if (engine::Node* sign = object.node->Find("godTip")) sign->SetActive(shows);
}
