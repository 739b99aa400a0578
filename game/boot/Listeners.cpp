#include <game_data.pb.h>
#include <recharge.pb.h>

#include "engine/Names.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/activities/RedeemActivityModel.h"
#include "game/features/alliance/LeagueShopModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/shop/PaidShop.h"
#include "game/features/tasks/TaskModel.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/purse/BackpackModel.h"

// Adds the handlers of features that hear deeds, and some for events of the layers below and of other features.
// Features add most handlers of such events themselves.
class Listeners : public Component {
public:
    void Created() override;
};
COMPONENT(Listeners)

// Lets the feature that sold the goods give them to the player.
static void DeliverPaidGoods(RechargeProto::Recharge_type type, int32_t goods, bool isLate)
{
    switch (type) {
        case RechargeProto::RECHARGE_TYPE_NORMAL:
            return PaidShop::Deliver(goods);
        case RechargeProto::RECHARGE_TYPE_FESTIVAL:
            return MajorFestivalGloryModel::DeliverPass(goods, isLate);
        case RechargeProto::RECHARGE_TYPE_ACTIVITY:
            return ActivityTaskUIModel::ActivityRechargeSuccess(goods);
        default:
            Debug::LogErrorFormat("No feature delivers purchases of type {0}", int32_t(type));
    }
}

void Listeners::Created()
{
    // These count what the player does. Some then give rewards or draw random numbers, so their order matters.
    for (auto* hear :
         {ActivityTaskUIModel::Hear, TaskModel::Hear, ExchangeActivityModel::Hear, MonsterMergeActivityModel::Hear,
          QitianleModel::Hear, TutorialMgr::Hear, EasterEggsModel::Hear, ChapterModel::Hear, HandbookModel::Hear}) {
        Deeds::Event_Told().Add(this, hear);
    }
    // No deed tells of the dragons that a new map has from the start, so the handbook learns of all dragons here.
    MapMgr::Event_MapObjectOutPool().Add(this, [](const MapObject* made) {
        if (!made->IsGroundObject()) HandbookModel::UnlockOneHandBook(made->BasicData());
    });

    LeagueWarModel::Event_LeagueWarOver().Add(this, [](int32_t, BattleType type) {
        if (type == BattleType::PlunderBattle) PlunderInProgressModel::SettleDuel(LeagueWarModel::StarMount());
    });
    RaidVerdict::Event_PlunderResult().Add(this, QitianleModel::HearVerdict);
    TaskModel::Event_OneTaskCompleted().Add(this, MajorFestivalsChapterModel::ReportTask);
    ChapterChestModel::Event_ShowChests().Add(
        this, [] { AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ChapterChest, true); });

    PlayerData::Event_LevelChanged().Add(this, CheckActivityModel::ShowWelcomeGifts);
    CheckActivityModel::Event_DayBegan().Add(this, LoadGameDataMgr::RefreshOnNewDay);
    LoadGameDataMgr::Event_LoadGameDataOver().Add(this, RedeemActivityModel::CountLoadedGame);
    PurchaseMgr::Event_Paid().Add(this, DeliverPaidGoods);

    // Raiders have darkened land while the player was away.
    MapMgr::Event_IslandCellCured().Add(this,
                                        [](Point cell) { PlunderInitialPromptUIModel::ClearPlunderMapGrid(cell); });

    // The answer with the backpack also has the received rewards of the handbook and the goods of the alliance's shop.
    BackpackModel::Event_ExtendDataArrived().Add(this, HandBookRewardModel::LoadGameDataFromServer);
    BackpackModel::Event_ExtendDataArrived().Add(this, [](const GameProto::Extend_data& data) {
        const auto* shop = data.has_alliance_shop() ? &data.alliance_shop() : nullptr;
        if (PlayerData::LeagueId()) LeagueShopModel::InitServerData(shop);
    });
}
