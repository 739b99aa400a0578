#include "game/features/activities/HighPurificationActivityUI.h"

#include <game_data.pb.h>

#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/evolution/EvolutionActivityUICtrl.h"
#include "game/features/evolution/EvolutionModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// An evolution that an activity offers: the dragon that comes out of it, how often the player has used the offer, and
// how often he may. Its button opens the window of the evolution.
class HighPurificationItem : public engine::VeliskWrapContentItem {
public:
    void Created() override { envolveButton->click.Add(this, &HighPurificationItem::OnEnvolveButtonClick); }
    void Init(int32_t activityID, const GameProto::Activity_Evolve_Monster& offer);

private:
    void OnEnvolveButtonClick();

    Label *FIELD(levelText), *FIELD(rechargeProgressText), *FIELD(envolveNoReachText), *FIELD(envolveButtonText);
    Image *FIELD(iconImage), *FIELD(quaityImage), *FIELD(envolveButtonImage);
    Button* FIELD(envolveButton);

    EvolutionMonsterShowInterfaceData data;
    int32_t left = 0;  // how often the player may still use the offer
};
COMPONENT(HighPurificationItem)

namespace {

// Reads the cost of an evolution. Entries with the same id are added up, because EvolutionModel expects each id once.
std::vector<Item> Read(const google::protobuf::RepeatedPtrField<GameProto::Common_item>& list)
{
    std::vector<Item> items;
    for (const auto& one : list) {
        auto known = std::ranges::find(items, int32_t(one.id()), &Item::id);
        if (known == items.end()) known = items.insert(known, {int32_t(one.id()), 0});
        known->count += int32_t(std::max(one.count(), 1u));
    }
    return items;
}

// Whether each entry finds a dragon of its own on the island, whatever the entry's count is.
bool MonsterIsEnough(const google::protobuf::RepeatedPtrField<GameProto::Common_item>& monsters)
{
    return std::ranges::all_of(monsters, [&](const auto& one) {
        return EvolutionModel::AvailableCount(int32_t(one.id())) >=
               std::ranges::count(monsters, one.id(), &GameProto::Common_item::id);
    });
}

}  // namespace

void HighPurificationItem::Init(int32_t activityID, const GameProto::Activity_Evolve_Monster& offer)
{
    const GameProto::Activity_Evolve_Base_Monster& evolution = offer.data();
    const auto target = int32_t(evolution.target());
    left = int32_t(offer.max_count()) - int32_t(offer.count());
    data = {.biologicalList = Read(evolution.remove_monster()),
            .materailList = Read(evolution.material()),
            .tableIndex = activityID,  // ordinary evolutions have the id of their table row here
            .addItem = {target, 1},
            .index = Index()};
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(target);
    levelText->SetText(row ? Format("LV.{0}", row->level) : "");
    quaityImage->sprite = SharedLooks::GetMapobjectQualityIcon(row ? row->rarity : 1);
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, UISpriteAtlasMgr::LoadSprite(target), {145, 145});
    rechargeProgressText->SetText(Format("<color=#F2F3E4FF>{0}</color>/{1}", offer.count(), offer.max_count()));
    bool canEvolve = offer.count() < offer.max_count();
    envolveButton->node->SetActive(canEvolve);
    envolveNoReachText->node->SetActive(!canEvolve);
    const bool hasAll =
        MonsterIsEnough(evolution.remove_monster()) && EvolutionModel::CanEvolve({.materailList = data.materailList});
    envolveButtonImage->sprite =
        UISpriteAtlasMgr::LoadSprite(hasAll ? "higher_evolution_button" : "higher_evolution_button1");
    envolveButtonText->style = hasAll ? "gold" : "grey";
}

void HighPurificationItem::OnEnvolveButtonClick()
{
    EvolutionActivityUICtrl::ShowData() = data;
    // Set drops all earlier handlers, which is right: the window shows one offer at a time.
    EvolutionActivityUICtrl::Event_EvolutionSuccess().Set(nullptr, [activity = data.tableIndex, left = left]() mutable {
        if (--left < 1) UIMgr::HideUI(UIDef::EvolutionActivityUI);  // the offer is used up
        ActivityTaskUIModel::RequestOneActivityData(activity);
    });
    UIMgr::ShowUI(UIDef::EvolutionActivityUI);
}

COMPONENT(HighPurificationActivityUI)

void HighPurificationActivityUI::Init(ActivityTaskUIModel::Activity activity)
{
    auto offers = activity->Payload<GameProto::Activity_Evolve_Monster_list_data>();
    const int32_t count = offers.list_size(), id = activity->Id();
    // One or two rows stand in the middle, and need no scrolling.
    Anchored.x.set(*veliskWrapContent->node, count == 1 ? 380 : count == 2 ? 288.92f : 198);
    veliskWrapContent->Rows<HighPurificationItem>(
        [offers, id](HighPurificationItem& row, int32_t index) { row.Init(id, offers.list(index)); });
    veliskWrapContent->RefreshWrapContent(count, true);
    veliskWrapContent->ScrollView()->locked = count < 3;
}
