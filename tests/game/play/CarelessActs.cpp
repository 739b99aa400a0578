#include <network.pb.h>

#include "engine/core/Text.h"
#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "engine/Names.h"
#include "engine/ui/Pointer.h"
#include "game/account/LoginUIModel.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/activities/SpecialGoodsModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeagueShopModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueBossWarMgr.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/evolution/EvolutionActivityUICtrl.h"
#include "game/features/evolution/EvolutionModel.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/handbook/HandbookItem.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/profile/AvatarItem.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderDailyRewardModel.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/stamina/StaminaPurchase.h"
#include "game/features/tasks/TaskModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/TapResponse.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlunderDailyRewardItem.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Neighbours.h"
#include "tests/game/play/CarelessPlayer.h"

using Player = CarelessPlayer;

namespace {

bool Always() { return true; }
// Whether the player has to wait for the map or the server. No act is possible then.
bool IsWaiting()
{
    constexpr std::string_view notices[] = {UIDef::LinkServerUI, UIDef::AutoReconnectUI, UIDef::ReConnectUI};
    return MapMgr::IsMapInitialzeLoading() || std::ranges::any_of(notices, UIMgr::IsOpen);
}
bool IsMapOpen() { return !MapMgr::MapGrids().empty() && !IsWaiting() && !InRaid(); }
bool IsIslandOpen() { return OnIsland() && IsMapOpen() && UIMgr::IsOpen(UIDef::MainUI); }
bool CanPay() { return IsIslandOpen() && PurchaseMgr::CanStartPurchase(); }

bool IsFestivalOpen() { return InFestival() && IsMapOpen() && MajorFestivalsModel::IsActivityOpen(); }

// ---- in any panel

bool NameHas(const Button* one, std::initializer_list<std::string_view> words)
{
    std::string name = engine::text::Lower(one->node->Name());
    return std::ranges::any_of(words, [&](auto word) { return name.find(word) != name.npos; });
}

std::vector<Button*> ButtonsToTap(const Player& player)
{
    std::vector<Button*> all = player.ButtonsWithinReach();
    std::erase_if(all, [](const Button* one) {
        return NameHas(one, {"signout", "logout", "quit", "exitgame", "switchaccount", "yesbutton"});
    });
    return all;
}

void TapAButton(Player& player)
{
    std::vector<Button*> all = ButtonsToTap(player);
    if (!all.empty()) player.Tap(*all[player.Dice(uint32_t(all.size()))]);
}

// Taps something in the open panel that is no button, such as a text field, a switch or a card.
void TapNoButton(Player& player)
{
    std::vector<const Node*> all;
    for (auto* one : UIMgr::CurrentUI()->node->GetAllWithin<engine::PointerHandler>(Node::Hidden::Skip)) {
        const auto* part = dynamic_cast<const engine::Component*>(one);
        bool isWanted = one->Takes(engine::Pointer::Kind::Click) && !dynamic_cast<const Button*>(part);
        if (isWanted && part->node->area) all.push_back(part->node);
    }
    if (!all.empty()) player.Tap(*all[player.Dice(uint32_t(all.size()))]);
}

void DragTheMap(Player& player)
{
    auto place = [&] { return Vec2(float(player.Dice(1334)), float(player.Dice(750))); };
    Vec2 from = place();
    player.driver->Drag(from, place(), 0.2);
}

void Zoom(Player& player) { player.driver->Wheel({667, 375}, float(player.Dice(7)) - 3); }

// ---- on the map

bool IsOnLivingLand(const MapObject& thing) { return thing.IsOnLivingLand(); }

// A random object that can be touched and fits the condition. Null when there is none.
MapObject* ChooseThing(Player& player, bool (*isWanted)(const MapObject&) = IsOnLivingLand)
{
    std::vector<MapObject*> all;
    for (const auto* lists : {&MapMgr::EntityMapObjectDic(), &MapMgr::NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, things] : *lists) {
            std::ranges::copy_if(things, std::back_inserter(all),
                                 [&](const MapObject* one) { return one->isCanBeSelected && isWanted(*one); });
        }
    }
    return all.empty() ? nullptr : all[player.Dice(uint32_t(all.size()))];
}

void TouchWithAnotherFinger(Player& player)
{
    constexpr int another = 3;  // 1 and 2 are the buttons of the mouse
    Vec2 place{float(player.Dice(1334)), float(player.Dice(750))};
    engine::Gestures::Down(another, place);
    player.Wait(0.1);
    engine::Gestures::Up(another, place);
}

void PressTheRightButton(Player&)
{
    using Kind = engine::InputEvent::Kind;
    for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) {
        engine::Input::Handle({.kind = kind, .button = 2, .place = engine::Input::PointerPlace()});
    }
}

// Drags an object with the pointer, and lets something else happen before it is released.
void HoldAnObjectMeanwhile(Player& player)
{
    const MapObject* thing = ChooseThing(player);
    if (!thing) return;
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    camera.MoveCameraInstant(thing->node->WorldPosition());
    Vec2 from = camera.gameCamera->WorldToScreen(thing->TipPosition() - Vec3(0, 0.3f));
    player.driver->Hold(from, from + Vec2(float(player.Dice(400)) - 200, float(player.Dice(300)) - 150), 0.2);
    constexpr std::pair<const char*, void (*)(Player&)> events[] = {
        {"time passes", [](Player& one) { one.Wait(one.Dice(30) / 10.0); }},
        {"the player presses Escape", [](Player& one) { one.driver->Press(engine::Key::Escape); }},
        {"the player zooms", Zoom},
        {"the connection breaks", [](Player& one) { one.listener ? one.listener->HangUp() : void(); }},
        {"the mail opens",
         [](Player&) {
             if (IsMapOpen() && !UIMgr::IsOpen(UIDef::MailUI)) UIMgr::ShowUI(UIDef::MailUI);
         }},
        {"another finger taps", TouchWithAnotherFinger},
        {"the player presses the right button", PressTheRightButton},
    };
    const auto& [event, happen] = events[player.Dice(std::size(events))];
    player.story += engine::Format("    meanwhile {0}\n", event);
    happen(player);
    player.Wait(player.Dice(10) / 10.0);
    player.driver->Release();
}

void CallADragon(Player& player)
{
    if (MapObject* thing = ChooseThing(player)) TapResponse::DoubleClick(*thing);
}

void TapAnything(Player& player)
{
    MapObject* thing = ChooseThing(player);
    if (thing) player.Tap(CameraGestureMgr::Instance()->gameCamera->WorldToScreen(thing->node->WorldPosition()));
}

// Taps a loot ball, a combo ball or a gift that the wind carries past.
void TapALootBall(Player& player)
{
    auto floats = [](const MapObject& thing) { return !thing.IsGroundObject() && !thing.IsMonster(); };
    if (MapObject* thing = ChooseThing(player, floats)) TapResponse::ClickInPeriodTimeLiftUp(*thing);
}

// Special balls and secret chests. Once one has been paid for, the next tap takes out its content.
bool OpensForGems(const MapObject& thing) { return thing.BasicData().initLock; }

void OpenForGems(Player& player)
{
    MapObject* thing = ChooseThing(player, OpensForGems);
    if (!thing) return;
    TapResponse::ClickInPeriodTimeLiftUp(*thing);
    player.Wait(player.Dice(20) / 10.0);
    player.TapOneOf({"buyBtn", "buyTreasureButton"});
}

void SellOrDestroySomething(Player& player)
{
    MapObject* thing = ChooseThing(player);
    if (!thing || !ObjectSale::CheckCanRemove(*thing)) return;
    player.Dice(2) ? ObjectSale::Sell(*thing) : ObjectSale::Destroy(*thing);
}

// Gives the player what usually takes weeks: gems, chips, crystals, a secret chest, and dragons that can evolve
// together.
void GetRareGoods(Player& player)
{
    BackpackModel::BackPackAddNoCheck(DirectModificationDataID::Chip, 10, {}, 0);
    BackpackModel::BackPackAddNoCheck(DirectModificationDataID::UnionCurrency, 100, {}, 0);
    constexpr int32_t secretChest = 73301;
    EvolutionModel::InitDataFromTableData();
    const auto& all = EvolutionModel::CurrentSelectTagList();
    const auto recipe = EvolutionModel::RecipeOf(*all[player.Dice(uint32_t(all.size()))].evolveData);
    for (const Item& one : recipe.materailList) BackpackModel::BackPackAddNoCheck(one.id, one.count, {}, 0);
    std::vector<CommonRewardData> family{{DirectModificationDataID::Gem, 50}, {secretChest, 1}};
    for (const Item& one : recipe.biologicalList) family.emplace_back(one.id, one.count);
    ComUtil::AddPlayerData(family, {.isShown = true, .tellsServer = true});
}

void Evolve(Player&)
{
    EvolutionModel::InitDataFromTableData();
    for (const EvolutionMonsterData& one : EvolutionModel::CurrentSelectTagList()) {
        auto wanted = EvolutionModel::RecipeOf(*one.evolveData);
        if (EvolutionModel::Evolve(NetAPIDef::eCTS_GAMESER_EVOLVE_MONSTER, wanted)) return;
    }
}

bool IsEvolution(const ActivityTaskUIModel::Activity& one)
{
    return one->data->activity_type() == GameProto::ACTIVITY_EVOLVE_MONSTER;
}

// Evolves a dragon in an activity. The player first gets the dragons and crystals that this takes.
void EvolveInAnActivity(Player& player)
{
    auto all = ActivityTaskUIModel::UntimedActivityData();
    AllActivityUICtrl::OpenActivity((*std::ranges::find_if(all, IsEvolution))->Id());
    player.Wait(1);
    if (!player.TapOneOf({"envolveButton"})) return;
    const EvolutionMonsterShowInterfaceData& offer = EvolutionActivityUICtrl::ShowData();
    for (const Item& one : offer.biologicalList)
        Deliver(std::vector(size_t(one.count), one.id), TrophyBallMgr::ViewCenter());
    for (const Item& one : offer.materailList) BackpackModel::BackPackAddNoCheck(one.id, one.count, {}, 0);
    player.Wait(1);
    if (player.TapOneOf({"EnvloveButton"})) player.Wait(player.Dice(30) / 10.0);
}

// Turns over new cards of the handbook.
void OpenNewCards(Player& player)
{
    UIMgr::ShowUI(UIDef::HandbookUI);
    for (uint32_t taps = player.Dice(30); taps > 0 && UIMgr::IsOpen(UIDef::HandbookUI); taps--) {
        player.Wait(0.2 + player.Dice(8) / 10.0);
        player.TapOneOf({"skipButton"});  // leads to a new card
        auto cards = UIMgr::CurrentUI()->node->GetAllWithin<HandbookItem>(Node::Hidden::Skip);
        auto waiting = std::ranges::find_if(cards, [](const auto* card) { return card->canClickContent->IsActive(); });
        if (waiting != cards.end()) player.Tap(*(*waiting)->node);
    }
}

void TakeRewardsOfTheHandbook(Player&)
{
    int32_t count = 0;
    if (!HandBookRewardModel::CheckHaveReward(count)) return;
    for (const auto& line : HandBookRewardModel::HandBookRewardList()) {
        if (line->CanRecieve()) return line->RecieveReward();
    }
}

void ServeAStall(Player& player)
{
    MapObject* stall = MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_EXCHANGE_ITEM);
    if (stall) ExchangeActivityModel::Serve(*stall, player.Dice(2));
}

void MergeDragonsFromAfar(Player& player)
{
    MonsterIllustrationMsgModel::InitData(MapMgr::GetAllMonster());
    for (const MapObject* dragon : MapMgr::GetAllMonster()) {
        auto group = MonsterIllustrationMsgModel::GetOneMonsterMergeList(*dragon);
        if (group.empty()) continue;
        MonsterIllustrationMsgModel::StartMergeMonster(group);
        if (player.Dice(3)) return;
        player.Wait(player.Dice(5) / 10.0);  // a dragon that was selected before can be sold even while it merges
        if (group[0] && ObjectSale::CheckCanRemove(*group[0])) ObjectSale::Sell(*group[0]);
        return;
    }
}

// ---- purchases

// Shows what the player got, as the panels do. The counters on the screen change only when its icons have arrived.
void ShowWhatCame(const std::vector<ShowObjectData>& things) { CommonObjectMgr::GetObjectCtrl()->ShowUI(things); }

void ShowRewards(const std::vector<CommonRewardData>& rewards)
{
    std::vector<ShowObjectData> things;
    for (const CommonRewardData& one : rewards) things.push_back({.id = one.rewardID, .count = one.rewardCount});
    ShowWhatCame(things);
}

template <class Offers>
void BuyOneOf(Player& player, const Offers& offers)
{
    if (offers.empty()) return;
    ShopUIModel::Offer offer = offers[player.Dice(uint32_t(offers.size()))];
    ShopUIModel::RequestServerChangeShopItemState(*offer);
    ShopUIModel::BuyGoods(*offer);
}

// Decides how the next payment ends: it may be refused, or its receipt may come later.
void ChooseOutcomeOfPayment(Player& player)
{
    using enum DesktopNative::Payment;
    constexpr DesktopNative::Payment all[] = {Paid, Paid, NotVerified, Cancelled};
    DesktopNative::Get().payment = all[player.Dice(4)];
}

void BuyForMoney(Player& player)
{
    ChooseOutcomeOfPayment(player);
    auto goods = ShopUIModel::PaidGoodsList();
    PurchaseMgr::StartPurchase(*goods[player.Dice(uint32_t(goods.size()))]->tableData);
}

// Buys chips or crystals for gems.
void BuySpecialGoods(Player& player)
{
    using ID = DirectModificationDataID;
    auto show = [](int32_t id, int32_t count) { ShowWhatCame({{.id = id, .count = count}}); };
    SpecialGoodsModel::Buy(player.Dice(2) ? ID::Chip : ID::EvolutionaryMaterial, int32_t(player.Dice(3)), show);
}

// Buys a random activity that costs money, such as land or a full prize pool.
void BuyAnOfferForMoney(Player& player)
{
    ChooseOutcomeOfPayment(player);
    auto all = ActivityTaskUIModel::UntimedActivityData();
    std::erase_if(all, [](const auto& one) { return !ActivityKind::Of(one->data->activity_type()).isForMoney; });
    if (!all.empty()) ActivityTaskUIModel::Event_RechargeOneActivity(*all[player.Dice(uint32_t(all.size()))]);
}

// Today's check-in, one for a missed day, or the reward of a stage.
void CheckIn(Player& player)
{
    using Model = CheckActivityModel;
    uint32_t kind = player.Dice(3);
    if (kind == 2) return Model::ReceiveCheckStageReward(int32_t(player.Dice(5)), ShowRewards);
    Model::DailyCheck(kind ? Model::GetSupplementDay() : Model::CurrentCheckIndex(), ShowRewards);
}

void SortLetters(Player& player)
{
    UIMgr::ShowUI(UIDef::MailUI);
    constexpr std::string_view buttons[] = {"mailButton", "recieveCurrentMailButton", "recieveAllMaillButton",
                                            "deleteCurrentMailButton", "deleteAllMailButton"};
    for (uint32_t taps = player.Dice(8) + 2; taps > 0; taps--) {
        player.Wait(player.Dice(10) / 10.0);
        if (!player.TapOneOf({"yesButton"})) player.TapOneOf({buttons[player.Dice(std::size(buttons))]});
    }
}

void TakeAnotherName(Player& player)
{
    UIMgr::ShowUI(UIDef::ModifyNameUI);
    player.Wait(0.5);
    if (player.TapAt("ModifyNameUI/inputFiled")) player.driver->Type(engine::Format("岛{0}", player.Dice(30)));
    player.TapOneOf({"freeButton", "paidButton"});
}

// Wears another portrait, and then the picture of the linked account, which is the last in the list.
void ChoosePortraits(Player& player)
{
    UIMgr::ShowUI(UIDef::UserInforUI);
    player.Wait(0.5);
    player.TapOneOf({"changeAvatarButton"});
    for (float notches : {100.f, -100.f}) {
        player.Wait(0.5);
        player.driver->Wheel({800, 375}, notches);
        player.Wait(0.5);
        auto all = Scene::Root()->GetAllWithin<AvatarItem>(Node::Hidden::Skip);
        auto linked = std::ranges::find_if(all, [](const auto* one) { return one->thirdPartyIcon->node->IsActive(); });
        linked == all.end() ? void(player.TapOneOf({"itemButton"})) : player.Tap(*(*linked)->itemButton);
        player.TapOneOf({"confirmButton"});
    }
}

void TypeAGiftCode(Player& player)
{
    constexpr std::string_view codes[] = {"HELLODRAGON", "MERGE5", "ICELANTERN", "HELLO"};
    AllActivityUICtrl::OpenActivity(ActivityTaskUIModel::REDEEM_ACTIVITY_ID);
    player.Wait(0.5);
    if (!player.TapAt("AllActivityUI/codeInputField")) return;
    player.driver->Type(codes[player.Dice(std::size(codes))]);
    player.TapOneOf({"redeemButton"});
}

// Uses the wheel of fortune, which opens by itself, or else the market.
void VisitWheelAndMarket(Player& player)
{
    AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ConsumptionActivity);
    player.Wait(1);
    if (player.Dice(2) && player.TapOneOf({"lotteryButton"})) return;
    player.TapOneOf({"enterButton"});  // closes the wheel, or opens a card
    player.Wait(1);
    player.TapOneOf({"choiceButton"});
    player.Wait(1);
    if (!player.TapOneOf({"buyButton"})) return;
    player.Wait(0.5);
    player.TapOneOf({"buy_0"});
}

void UnlockOrOpenAChest(Player& player)
{
    std::vector<ChapterChestData> all;
    for (const auto& [place, chest] : ChapterChestModel::ChapterChestDic()) {
        if (chest.Data()) all.push_back(chest);
    }
    if (all.empty()) return;
    const ChapterChestData& chest = all[player.Dice(uint32_t(all.size()))];
    if (chest.state == ChapterChestState::Lock && ChapterChestModel::CanUnlocking())
        return ChapterChestModel::ChangeState(ChapterChestState::Unlocking, chest.pos, 0);
    ChapterChestModel::OpenChest(chest.pos);
}

void TakeRewardsOfSevenDays(Player& player)
{
    const auto& days = QitianleModel::DailyItemList();
    if (days.empty()) return;
    QitianleModel::SetSelectDay(int32_t(player.Dice(uint32_t(days.size()))) + 1);
    for (const auto& task : QitianleModel::TaskItemList()) {
        if (task->GetStateIndex() == Qitianle_TaskItemState::UnRecieve)
            return QitianleModel::RequestFinishTask(*task, [](bool) {});
    }
    QitianleModel::RecieveStageReward(int32_t(player.Dice(3)) + 1);
}

void ExchangeSomething(Player& player)
{
    std::vector<ActivityTaskUIModel::Activity> all;
    for (const auto& one : ActivityTaskUIModel::UntimedActivityData()) {
        if (!ExchangeActivityUIModel::Offers(*one).empty()) all.push_back(one);
    }
    if (all.empty()) return;
    auto activity = all[player.Dice(uint32_t(all.size()))];
    auto offers = ExchangeActivityUIModel::Offers(*activity);
    uint32_t index = player.Dice(uint32_t(offers.size()));
    ExchangeActivityUIModel::RequestBuyItem(activity->Id(), int32_t(index), offers[index]);
}

void BuyAsAVip(Player& player)
{
    const auto& places = VIPModel::RefreshList();
    if (places.empty() || player.Dice(4) == 0) return void(VIPModel::RefreshVipData());
    uint32_t index = player.Dice(uint32_t(places.size()));
    VIPModel::BuyVIPShopObject(int32_t(index), *places[index].data);
}

void BuyInTheAlliance(Player& player)
{
    const auto& places = LeagueShopModel::RefreshList();
    if (places.empty() || player.Dice(4) == 0) return void(LeagueShopModel::RefreshShopData());
    uint32_t index = player.Dice(uint32_t(places.size()));
    LeagueShopModel::BuyLeagueShopObject(int32_t(index), *places[index].data);
}

void BuyTheParcel(Player&) { LimitedTimePackageModel::ExchangePackage(ShowWhatCame); }

void SkipATask(Player& player)
{
    auto tasks = TaskModel::CurrentTaskList();
    if (tasks.empty()) return;
    auto task = tasks[player.Dice(uint32_t(tasks.size()))];
    TaskModel::CompleteTaskWithDiamond(*task);
}

// ---- away from the island

// Mostly the one that the player has won most often, because a chapter gives its extra reward only after several wins.
int32_t ChooseChapter(Player& player)
{
    int32_t chosen = int32_t(player.Dice(12)) + 1, most = 0;
    if (player.Dice(3) == 0) return chosen;
    for (const auto& [index, chapter] : ChapterModel::ChapterDBDataDict()) {
        if (chapter->pass_count <= most) continue;
        most = chapter->pass_count;
        chosen = index;
    }
    return chosen;
}

void EnterChapter(Player& player, int32_t chapter)
{
    UIMgr::HideUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    player.Wait(1);
    if (!UIMgr::IsOpen(UIDef::ChapterSelectUI)) return;  // the player has already gone back
    ChapterModel::ChapterSceneInChapterScene(chapter);
    while (ChapterModel::IsEntryPending()) player.Wait(0.1);  // the screen is covered meanwhile
    player.Wait(player.Dice(60) / 10.0);
}

// Enters a chapter with a time limit. Most players read its story and its goal until the clock runs.
void EnterAChallenge(Player& player)
{
    EnterChapter(player, player.Dice(2) ? 6 : 9);
    for (int taps = 0; taps < 12 && player.Dice(12); taps++) {
        if (!player.TapOneOf({"rightButton", "endButton", "closeButton"})) player.Wait(1);
    }
}

bool IsClockRunning()
{
    return InChapter() && ChapterModel::IsChallengeChaper() &&
           ChapterModel::ChapterStatus() == ChapterState::ChapterRun;
}

// Lets the chapter's time run out. The player buys more or loses.
void RunOutOfTime(Player& player)
{
    ChapterModel::SetTimerCount(ChapterModel::TotalTimeCount() - int32_t(player.Dice(3)));
    player.Wait(player.Dice(60) / 10.0);
    player.TapOneOf({player.Dice(3) ? "buyButton" : "closeButton"});
    player.Wait(player.Dice(10) / 10.0);
}

void BuyTime(Player& player)
{
    player.Tap(player.driver->PlaceOf("ChapterSceneUI/countdownObject/button"));
    player.Wait(player.Dice(10) / 10.0);
    player.TapOneOf({"buyButton"});
}

// Waits for the results of a won chapter and takes its rewards.
void TakeRewardsOfTheChapter(Player& player)
{
    for (int second = 0; second < 60 && !UIMgr::IsOpen(UIDef::ChapterBillingPageUI); second++) player.Wait(1);
    player.Wait(player.Dice(80) / 10.0);
    for (uint32_t taps = player.Dice(8); taps > 0; taps--) {
        if (!player.Dice(2) || !player.TapOneOf({"doubleRewaredButton", "cardButton"})) TapAButton(player);
        player.Wait(player.Dice(10) / 10.0);
    }
}

// Wins at once. These players would never win by themselves, but what follows a win has to be tried.
void WinTheChapter(Player& player)
{
    ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
    player.Wait(player.Dice(100) / 10.0);
}

// The player logs in on another device, finds gold and opens letters there. The server then refuses this device.
void PlayOnAnotherDevice(Player& player)
{
    if (!player.server) return;  // the server is switched off
    GameServer::Session other;
    GameProto::Login_event login;
    login.set_account(LoginUIModel::UserAccount().account);
    login.set_password(LoginUIModel::UserAccount().password);
    player.server->Answer(other, {NetAPIDef::eCTS_LOGIN_LOGIN, 1, Codec::Encode(login)});
    auto index = player.server->Answer(other, {NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, 3, {}});
    GameProto::Update_material_event found;
    GameProto::Update_material& gold = *found.add_list();
    gold.set_data_type(GameProto::MATERIAL_MONEY);
    gold.set_count(3);
    auto saved = int32_t(Codec::Parse<GameProto::Login_data>(index->data.value_or(""))->data_save_index());
    player.server->Answer(other, {NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL, saved + 2, Codec::Encode(found)});
    if (player.Dice(2)) player.server->Answer(other, {NetAPIDef::eCTS_MESSAGE_RECEIVED_ALL, 5, {}});
    // The answer to this message tells the device that it is refused.
    NetMgr::Send(NetAPIDef::eCTS_ACCESS_HEART_PACKET);
    player.Wait(player.Dice(50) / 10.0);
}

template <class Model>
void LineUpAll()
{
    for (const LineUpDragon& dragon : std::vector(Model::Candidates().Shown())) {
        if (dragon) Model::Join(dragon);
    }
}

void OpenRaidsWithAllDragons(Player& player)
{
    PlunderUIModel::SetUiState(PlunderUIEnum::PlunderBattleUI);
    PlunderUIModel::ShowMonsterTypeData(MonsterType::None);
    LineUpAll<PlunderUIModel>();
    PlunderUIModel::RefreshLineUpList();
    UIMgr::ShowUI(UIDef::PlunderUI);
    player.Wait(1);
}

void GoOnARaid(Player& player)
{
    OpenRaidsWithAllDragons(player);
    // The screen is covered meanwhile.
    if (player.TapOneOf({"plunderButton"})) player.Wait(3 + player.Dice(150) / 10.0);
}

// Raids an opponent of an earlier raid once more.
void RaidAgain(Player& player)
{
    OpenRaidsWithAllDragons(player);
    player.TapOneOf({"battlePlaybackUIButton"});
    player.Wait(0.5);
    if (player.Dice(2)) player.TapOneOf({"defenceRecordButton"});
    if (player.TapOneOf({"attackAgainButton"})) player.Wait(3 + player.Dice(100) / 10.0);
}

void DuelAnotherPlayer(Player& player)
{
    OpenRaidsWithAllDragons(player);
    const auto& all = Neighbours::All();
    PlunderArenaUIModel::PlunderBattleStart(int32_t(all[player.Dice(uint32_t(all.size()))].id));
    player.Wait(player.Dice(80) / 10.0);
}

// Donates, or attacks the alliance's boss. A player without an alliance joins one instead.
void FightForTheAlliance(Player& player)
{
    UIMgr::ShowUI(UIDef::LeagueUI);
    player.Wait(1);
    if (!LeagueModel::LeaguePlayer()) return void(player.TapOneOf({"joinButton"}));
    if (player.Dice(3) == 0) {
        player.TapAt("LeagueUI/joinedTab_1/button");
        player.Wait(0.5);
        return void(player.TapOneOf({"donateButton_1", "donateButton_0"}));
    }
    LineUpAll<LeagueBossReadyModel>();
    player.TapAt("LeagueUI/joinedTab_3/button");
    player.Wait(1);
    for (auto step : {"bossItemButton", "conserveButton", "costGemButton"}) {
        if (player.TapOneOf({step})) player.Wait(1);
    }
    player.Wait(player.Dice(80) / 10.0);
}

void DrawFromTheLottery(Player& player)
{
    UIMgr::ShowUI(UIDef::MajorFestivalsLotteryUI);
    player.Wait(1);
    if (player.Dice(2) && player.TapOneOf({"buyTicketButton"})) {
        player.Wait(0.5);
        player.TapOneOf({player.Dice(2) ? "buyTwoButton" : "buyThreeButton"});
        player.Wait(player.Dice(30) / 10.0);
        player.TapOneOf({"closeTicketButton"});
    }
    player.TapOneOf({player.Dice(2) ? "lotteryOneButton" : "lotteryTenButton"});
    player.Wait(player.Dice(60) / 10.0);
}

void EnterTheNextIsland(Player& player)
{
    TapResponse::Event_PortalBeClick().Raise();
    player.Wait(0.5);
    player.TapOneOf({"nextChapterOKButton"});
    player.Wait(player.Dice(40) / 10.0);
}

void DefeatAllOpponents(Player& player)
{
    for (SquadFight* fight : {&PlunderMgr::Fight(), &LeagueBossWarMgr::Fight()}) {
        if (!fight->IsFighting()) continue;
        for (const auto& member : fight->SquadOf(FightingCamp::EnemyCamp)) {
            if (member.fighter) member.fighter->body.DeductionHP(1 << 30);
        }
    }
    player.Wait(player.Dice(100) / 10.0);
}

bool IsFightOn() { return PlunderMgr::Fight().IsFighting() || LeagueBossWarMgr::Fight().IsFighting(); }

bool IsOnARaid() { return InRaid() && UIMgr::IsOpen(UIDef::PlunderInProgressUI) && !IsWaiting(); }

void SendTheDragons(Player& player)
{
    for (const LineUpDragon& dragon : PlunderInProgressModel::MonsterList()) {
        if (dragon && player.Dice(2)) PlunderInProgressModel::AddChoiceMonster(dragon);
    }
    PlunderInProgressModel::DragEndPutDownMonster({});
}

void BuyLevelsOfTheFestival(Player& player)
{
    UIMgr::ShowUI(UIDef::MajorFestivalsLevelUpUI);
    player.Wait(1);
    player.TapOneOf({"BuyButton"});
}

void VisitTheFestival(Player& player)
{
    UIMgr::ShowUI(UIDef::MajorFestivalsEntranceUI);
    player.Wait(1);
    if (player.TapOneOf({"levelChangeEnterButton"})) player.Wait(player.Dice(60) / 10.0);
    if (InFestival()) player.MakeSpecialBallsCommon();
}

// Taps buttons quickly, while panels still open and close.
void TapQuickly(Player& player)
{
    for (uint32_t taps = player.Dice(6) + 3; taps > 0; taps--) {
        TapAButton(player);
        player.Wait(player.Dice(9) / 30.0);
    }
}

// Taps many buttons with pauses, which leads deep into the panels.
void TapManyButtons(Player& player)
{
    for (uint32_t taps = player.Dice(10) + 2; taps > 0; taps--) {
        TapAButton(player);
        player.Wait(0.5);
    }
}

void OpenAPanel(Player& player)
{
    using enum AllActivityUICtrl::ContentType;
    constexpr std::string_view panels[] = {
        UIDef::QitianleUI,
        UIDef::LeaderboardUI,
        UIDef::LeagueUI,
        UIDef::EvolutionaryUI,
        UIDef::HandbookUI,
        UIDef::PlunderUI,
        UIDef::MonsterHandbookUI,
        UIDef::VIPUI,
        UIDef::UserInforUI,
        UIDef::TaskUI,
        UIDef::ShopUI,
        UIDef::MailUI,
    };
    constexpr AllActivityUICtrl::ContentType pages[] = {CheckActivity, ActivityTask, ChapterChest, ConsumptionActivity};
    uint32_t chosen = player.Dice(uint32_t(std::size(panels) + std::size(pages)));
    if (chosen < std::size(panels)) return void(UIMgr::ShowUI(panels[chosen]));
    AllActivityUICtrl::Open(pages[chosen - std::size(panels)]);
}

// Taps buttons of the open panel, but none that closes it.
void UseTheOpenPanel(Player& player)
{
    for (uint32_t taps = player.Dice(12) + 4; taps > 0; taps--) {
        player.Wait(player.Dice(12) / 10.0);
        if (player.Dice(4) == 0 && UIMgr::CurrentUI()) TapNoButton(player);
        std::vector<Button*> all = ButtonsToTap(player);
        std::erase_if(all, [](const Button* one) {
            bool isInside = UIMgr::CurrentUI() && one->node->IsWithin(UIMgr::CurrentUI()->node);
            return !isInside || NameHas(one, {"close", "back", "return", "leave"});
        });
        if (all.empty()) return;
        player.Tap(*all[player.Dice(uint32_t(all.size()))]);
        player.driver->Type("岛7");  // for panels that ask for a text
    }
}

void TireTheDragons(Player& player)
{
    for (MapObject* dragon : MapMgr::GetAllMonster())
        if (player.Dice(3) == 0) dragon->worker.SetCurrentAP(0);
}

void PayForTheirSleep(Player&)
{
    for (const auto& [id, things] : MapMgr::EntityMapObjectDic()) {
        for (MapObject* home : things) {
            auto sleepers = int32_t(home->sleepBuilding.GetSkipTimeRecoverMonsters().size());
            if (!sleepers || PlayerData::CurrentGem() < home->sleepBuilding.CalculateSkipSleepTimeGem(sleepers))
                continue;
            return home->sleepBuilding.RequestServer_SkipSleepTime();
        }
    }
}

constexpr CarelessAct acts[] = {
    {"wait", 4, [](Player& player) { player.Wait(player.Dice(40) / 10.0); }, Always},
    {"wait for some minutes", 1, [](Player& player) { player.driver->Step(60 * (1 + player.Dice(20)), 1); }, Always},
    {"tap a button", 8, TapAButton, Always},
    {"tap many buttons", 2, TapManyButtons, Always},
    {"tap buttons quickly", 2, TapQuickly, Always},
    {"use the open panel", 3, UseTheOpenPanel, Always},
    {"open a panel and use it", 6,
     [](Player& player) {
         OpenAPanel(player);
         UseTheOpenPanel(player);
     },
     Player::IsAtHome},
    {"press Escape", 2, [](Player& player) { player.driver->Press(engine::Key::Escape); }, Always},
    {"press Enter", 2, [](Player& player) { player.driver->Press(engine::Key::Enter); }, Always},
    {"drag across the screen", 2, DragTheMap, Always},
    {"zoom", 1, Zoom, Always},

    {"drop something", 16, [](Player& player) { player.hands.DropSomethingSomewhere(); }, IsMapOpen},
    {"tap something", 10, [](Player& player) { player.hands.TapSomething(); }, IsMapOpen},
    {"hold an object while something happens", 6, HoldAnObjectMeanwhile, IsMapOpen},
    {"call a dragon", 4, CallADragon, IsMapOpen},
    {"tap anything", 4, TapAnything, IsMapOpen},
    {"tap a loot ball", 3, TapALootBall, IsMapOpen},
    {"open something for gems", 3, OpenForGems, IsMapOpen},
    {"sell or destroy something", 1, SellOrDestroySomething, IsIslandOpen},
    {"merge dragons from afar", 1, MergeDragonsFromAfar, IsIslandOpen},

    {"tire the dragons", 1, TireTheDragons, IsIslandOpen},
    {"pay for their sleep", 2, PayForTheirSleep, IsIslandOpen},

    {"buy eggs", 2, [](Player& player) { BuyOneOf(player, ShopUIModel::EggShopList()); }, IsIslandOpen},
    {"buy a building", 2, [](Player& player) { BuyOneOf(player, ShopUIModel::BuildingShopList()); }, IsIslandOpen},
    {"buy for money", 1, BuyForMoney, CanPay},
    {"buy stamina", 1, [](Player&) { StaminaPurchase::Buy(1, ""); }, IsIslandOpen},
    {"buy as a VIP", 1, BuyAsAVip, IsIslandOpen},
    {"exchange something", 1, ExchangeSomething, IsIslandOpen},
    {"buy the parcel", 1, BuyTheParcel, IsIslandOpen},
    {"buy special goods", 1, BuySpecialGoods, IsIslandOpen},
    {"check in", 2, CheckIn, IsIslandOpen},
    {"take the newcomers' gift", 1, [](Player&) { CheckActivityModel::ReceiveNoviceWelfare(ShowRewards); },
     IsIslandOpen},
    {"take the daily gift", 1, [](Player&) { DailyRewardModel::Receive({}); }, IsIslandOpen},
    {"take the rewards of letters", 1, [](Player&) { MailModel::RequestServerRecieveAllMail(); }, IsIslandOpen},
    {"sort letters", 2, SortLetters, Player::IsAtHome},
    {"take another name", 1, TakeAnotherName, Player::IsAtHome},
    {"choose portraits", 3, ChoosePortraits, [] { return Player::IsAtHome() && LoginUIModel::IsThirdpartyAccount(); }},
    {"skip a task", 1, SkipATask, IsIslandOpen},
    {"get rare goods", 1, GetRareGoods, IsIslandOpen},
    {"evolve", 1, Evolve, IsIslandOpen},
    {"evolve in an activity", 4, EvolveInAnActivity,
     [] { return IsIslandOpen() && std::ranges::any_of(ActivityTaskUIModel::UntimedActivityData(), IsEvolution); }},
    {"open new cards of the handbook", 2, OpenNewCards, Player::IsAtHome},
    {"take rewards of the handbook", 2, TakeRewardsOfTheHandbook, IsIslandOpen},
    {"buy in the alliance", 1, BuyInTheAlliance, [] { return IsIslandOpen() && LeagueModel::LeaguePlayer(); }},
    {"serve a stall", 6, ServeAStall,
     [] { return IsIslandOpen() && MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_EXCHANGE_ITEM); }},
    {"take rewards of the wishes", 4, [](Player&) { ExchangeActivityModel::ReceiveScoreReward([] {}); },
     [] {
         return IsIslandOpen() && MonthlyActivityModel::GetState(MonthlyActivityType::Exchange) &&
                ExchangeActivityModel::CanReceiveID() > ExchangeActivityModel::ReceivedID();
     }},
    {"take rewards of the nursery", 6,
     [](Player& player) { MonsterMergeActivityModel::ReceiveMergeActivityReward(int32_t(player.Dice(3))); },
     [] {
         return IsIslandOpen() && MonthlyActivityModel::GetState(MonthlyActivityType::Task) &&
                std::ranges::any_of(MonsterMergeActivityModel::MonsterMergeDataList(), &MonsterMergeData::CanReceive);
     }},
    {"take rewards of the seven days", 1, TakeRewardsOfSevenDays, IsIslandOpen},
    {"take today's reward for raids", 6,
     [](Player& player) { PlunderDailyRewardModel::Receive(int32_t(player.Dice(3)) + 1); },
     [] {
         auto waits = [](int32_t stage) {
             return PlunderDailyRewardModel::StateOf(stage) == PlunderRewardState::WAIT_RECEIVE;
         };
         return IsIslandOpen() && std::ranges::any_of(std::array{1, 2, 3}, waits);
     }},
    {"unlock or open a chest", 2, UnlockOrOpenAChest, IsIslandOpen},
    {"buy an offer for money", 1, BuyAnOfferForMoney, CanPay},
    {"buy the festival's pass", 1,
     [](Player& player) { MajorFestivalGloryModel::RequestServer_ActivateMajorGlory(int32_t(player.Dice(2)) + 1); },
     [] { return CanPay() && MajorFestivalsModel::IsActivityOpen(); }},
    {"type a gift code", 1, TypeAGiftCode, Player::IsAtHome},
    {"visit wheel and market", 1, VisitWheelAndMarket, Player::IsAtHome},

    {"enter a chapter", 2, [](Player& player) { EnterChapter(player, ChooseChapter(player)); }, Player::IsAtHome},
    {"enter a chapter with a time limit", 3, EnterAChallenge, Player::IsAtHome},
    {"run out of time", 10, RunOutOfTime, IsClockRunning},
    {"buy time", 6, BuyTime, IsClockRunning},
    {"win the chapter", 6, WinTheChapter,
     [] { return InChapter() && ChapterModel::ChapterStatus() == ChapterState::ChapterRun; }},
    {"take the rewards of the chapter", 12, TakeRewardsOfTheChapter,
     [] { return ChapterModel::ChapterStatus() == ChapterState::ChapterSuccess; }},
    {"play on another device", 1, PlayOnAnotherDevice, IsMapOpen},
    {"go on a raid", 2, GoOnARaid, Player::IsAtHome},
    {"raid an opponent again", 2, RaidAgain,
     [] { return Player::IsAtHome() && !PlunderBattleCombatRecordModel::PlunderHistoryAttackList().empty(); }},
    {"duel another player", 2, DuelAnotherPlayer, Player::IsAtHome},
    {"fight for the alliance", 2, FightForTheAlliance, Player::IsAtHome},
    {"find an alliance", 4, FindAnAlliance, [] { return Player::IsAtHome() && !LeagueModel::LeaguePlayer(); }},
    {"lead the alliance", 6, LeadTheAlliance, [] { return IsIslandOpen() && LeagueModel::LeaguePlayer(); }},
    {"defeat all opponents", 6, DefeatAllOpponents, IsFightOn},
    {"send dragons to the raid", 10, SendTheDragons, IsOnARaid},
    {"search for another opponent to raid", 1, [](Player& player) { player.TapOneOf({"nextPlayerButton"}); },
     IsOnARaid},
    {"begin the fight", 4, [](Player&) { PlunderInProgressModel::EnterBattlePeriod(); }, IsOnARaid},
    {"visit the festival", 4, VisitTheFestival,
     [] { return Player::IsAtHome() && MajorFestivalsModel::IsActivityOpen(); }},
    {"draw from the lottery", 3, DrawFromTheLottery, IsFestivalOpen},
    {"enter the next island of the festival", 4, EnterTheNextIsland,
     [] { return IsFestivalOpen() && MajorFestivalsChapterModel::CanEnterNext(); }},
    {"skip a task of the festival", 3, SkipATask, IsFestivalOpen},
    {"open a special ball of the festival", 12, OpenForGems,
     [] { return IsFestivalOpen() && MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_SPECIAL_BALL); }},
    {"buy levels of the festival", 2, BuyLevelsOfTheFestival, IsFestivalOpen},
    {"buy at the festival", 3, [](Player& player) { BuyOneOf(player, ShopUIModel::GetCurrntFestivalLevelShop()); },
     IsFestivalOpen},
    {"take a reward of the festival", 2,
     [](Player& player) { MajorFestivalGloryModel::RequestReward(player.Dice(2), ShowWhatCame); }, IsFestivalOpen},
};

}  // namespace

const std::span<const CarelessAct> carelessActs = acts;
