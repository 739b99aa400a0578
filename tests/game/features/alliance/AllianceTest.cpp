#include <network.pb.h>

#include "engine/motion/Particles.h"
#include "engine/ui/InputField.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeagueShopModel.h"
#include "game/features/alliance/LeagueUICtrl.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/ThirdLevelTipUI.h"
#include "game/proto/Codec.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

// A player on a small island, with the same belongings in the client and at the server.
struct Alliance : testing::Test, SmallMap {
    Alliance() : SmallMap({"......", "......", "......"})
    {
        server.Now = [this] { return now; };
        Own(MATERIAL_DIAMOND, 500);
        Own(MATERIAL_MONEY, 4000);
        NetAPI::RequestTimeStamp([] {});
        Step(0.1);
        const Login_data saved = Saved();
        PlayerData::SetCurrentGem(int32_t(saved.essential_data().diamond()));
        PlayerData::SetCurrentGold(int32_t(saved.essential_data().coin()));
        LeagueModel::LoadGameDataFromServer();
        Step(0.1);
    }
    template <class Reply>
    Reply Ask(uint32_t user, int32_t cmd, const google::protobuf::Message& event)
    {
        GameServer::Session session{user};
        auto answer = server.Answer(session, {cmd, 1, Codec::Encode(event)});
        return *Codec::Parse<Reply>(answer->data.value());
    }
    void Own(MATERIAL_TYPE type, int32_t count)
    {
        Update_material_event event;
        event.add_list()->set_data_type(type);
        event.mutable_list(0)->set_count(count);
        Ask<Game_common_response>(uint32_t(PlayerData::UserID()), eCTS_GAMESER_UPDATE_MATERIAL, event);
    }
    Login_data Saved()
    {
        return Ask<Login_data>(uint32_t(PlayerData::UserID()), eCTS_GAMESER_GET_GAME_INFO, Login_event());
    }
    void Found(const std::string& name = "Moonlit Kettle")
    {
        Show("LeagueUI");
        Tap("LeagueUI/notjoinedTab_1");
        LeagueModel::CreateLeaguePanelData().needApply = true;
        Tap("LeagueUI/createPanel/nameInput");
        driver->Type(name);
        Tap("LeagueUI/createButton");
        Step(0.5);
    }
    uint32_t Guest() { return Ask<Login_response>(0, eCTS_LOGIN_GUEST_REGISTER, Login_event()).user_id(); }
    // Moves the server's clock, and waits for the client's next heartbeat, at which simulated members act.
    void Wait(int32_t seconds)
    {
        now += seconds * 1000;
        Step(35);
    }

    int64_t now = 1'800'000'000'000;
};

}  // namespace

TEST_F(Alliance, IsNotFoundedWithoutAName)
{
    Found("");
    EXPECT_FALSE(LeagueModel::LeaguePlayer());
    Tap("LeagueUI/createPanel/nameInput");
    driver->Type("Kettle");
    Tap("LeagueUI/createPanel/clearButton");
    Tap("LeagueUI/createButton");
    Step(0.5);
    EXPECT_FALSE(LeagueModel::LeaguePlayer());
    for (const char* tab : {"LeagueUI/notjoinedTab_0", "LeagueUI/notjoinedTab_1"}) Tap(tab);  // brings the name back
    Tap("LeagueUI/createButton");
    Step(0.5);
    ASSERT_TRUE(LeagueModel::LeaguePlayer());
    EXPECT_EQ(LeagueModel::BaseData()->leagueName, "Kettle");
}

TEST_F(Alliance, IsFoundedForGems)
{
    int32_t gems = PlayerData::CurrentGem();
    Found();
    ASSERT_TRUE(LeagueModel::LeaguePlayer());
    EXPECT_TRUE(Visible("LeagueUI/joinLeagueAnimationPanel"));
    EXPECT_TRUE(LeagueModel::IsLeader());
    EXPECT_EQ(PlayerData::CurrentGem(), gems - LeagueModel::CreateExpend());
    const Login_data saved = Saved();
    EXPECT_EQ(saved.essential_data().diamond(), uint64_t(PlayerData::CurrentGem()));
    EXPECT_EQ(saved.player_data().alliance_id(), uint32_t(PlayerData::LeagueId()));
    Rank_event about;
    about.set_type(RANK_TYPE_LEVEL);
    auto ranks = Ask<Rank_response>(uint32_t(PlayerData::UserID()), eCTS_RANK_REQUEST_RANK_EVENT, about);
    EXPECT_EQ(ranks.my_info().allnc_name(), "Moonlit Kettle")
        << "the player's own line in the ranking lacks the alliance";

    // The alliance is still there when the player comes back.
    LeagueModel::LoadGameDataFromServer();
    Step(0.1);
    ASSERT_TRUE(LeagueModel::LeaguePlayer());
    EXPECT_EQ(LeagueModel::BaseData()->leagueName, "Moonlit Kettle");
}

TEST_F(Alliance, IsJoinedWhereItIsOpenAndElseOnRequest)
{
    Show("LeagueUI");
    std::vector<LeagueBaseData> open;
    for (const LeagueBaseData* league : LeagueModel::GetRecommendList()) {
        if (!league) continue;
        if (!league->needApply) open.push_back(*league);
        EXPECT_EQ(LeagueModel::GetConditionIndex(*league) > 0, league->conditionValue > 0)
            << "an alliance that asks for trophies would be shown as open to all";
    }
    ASSERT_FALSE(open.empty());
    const auto look = [&](std::string_view words) { return driver->Find(words)->Get<Label>()->style; };
    EXPECT_EQ(look("LeagueUI/recommendList_0/joinText"), "green");
    EXPECT_EQ(look("LeagueUI/recommendList_1/joinText"), "grey") << "the player has too few trophies";
    Tap("LeagueUI/recommendList_0/joinButton");
    Step(1);
    ASSERT_TRUE(LeagueModel::LeaguePlayer());
    EXPECT_GT(LeagueModel::MemberList().size(), 10u);
    EXPECT_TRUE(LeagueModel::IsAllianceMember(PlayerData::UserID()));
    auto hasGiven = [](const auto& member) { return member.donateValue > 0; };
    EXPECT_TRUE(std::ranges::any_of(LeagueModel::MemberList(), hasGiven)) << "nobody donated before the player joined";
    EXPECT_LT(LeagueModel::AttackLevel(), LeagueModel::MaxTechnologyLevel()) << "nothing is left to donate for";

    Ask<Game_common_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_QUIT, Alliance_quit_event());
    LeagueModel::ExitLeague();
    Apply_alliance_event apply;
    apply.set_alliance_id(904);
    EXPECT_EQ(Ask<Game_common_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_APPLY, apply).status(),
              GAME_COMMON_STATUS_FORBID_JOIN)
        << "a player with too few trophies was not refused";
    Own(MATERIAL_TROPHY, 2000);
    Join_alliance_event join;
    join.set_alliance_id(904);
    EXPECT_EQ(Ask<Join_alliance_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_JOIN, join).status(),
              GAME_COMMON_STATUS_NEED_APPLY);
    Ask<Game_common_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_APPLY, apply);
    Wait(30);
    EXPECT_EQ(PlayerData::LeagueId(), 904) << "the leader has not accepted the player";
}

TEST_F(Alliance, IsFoundByItsName)
{
    Show("LeagueUI");
    Tap("LeagueUI/notjoinedTab_2");
    driver->Type("dozing");
    Tap("LeagueUI/searchButton");
    EXPECT_TRUE(Visible("LeagueUI/searchAnim"));
    Step(3);
    EXPECT_FALSE(Visible("LeagueUI/searchAnim"));
    EXPECT_EQ(Text("LeagueUI/searchScrollView/leagueName"), "打瞌睡的龙");
    Tap("LeagueUI/searchButton");
    Tap("LeagueUI/notjoinedTab_0");
    Tap("LeagueUI/notjoinedTab_2");
    EXPECT_FALSE(Visible("LeagueUI/searchScrollView/leagueName")) << "the page shows the result of an earlier visit";
    Step(3);
    EXPECT_TRUE(Visible("LeagueUI/searchScrollView/leagueName")) << "the result of the search under way is lost";
    driver->Type("kettle");
    Tap("LeagueUI/searchButton");
    Tap("LeagueUI/notjoinedTab_1");
    Step(2.1);
    EXPECT_FALSE(CommonObjectMgr::ThirdLevelTip()->node->IsActive()) << "the founder reads that there is no alliance";
    UIMgr::HideUI("LeagueUI");
    LeagueModel::Event_RefreshLeague().Raise();
    EXPECT_FALSE(engine::InputField::Focused()) << "the closed window took the keyboard";
}

TEST_F(Alliance, RecommendsOthersToAPlayerWhoLeavesIt)
{
    Found();
    LeagueModel::LoadGameDataFromServer();  // as at the next login
    Step(0.1);
    LeagueModel::LeaveLeague();
    Step(0.1);
    EXPECT_TRUE(LeagueModel::HasRecommendations()) << "the page is empty";
}

TEST_F(Alliance, RecommendsOthersAtOnceInALanguageThatThePlayerHasChosen)
{
    Show("LeagueUI");
    LeagueModel::SetRecommendLanguage(LanguageTypeEnum::English);
    Tap("LeagueUI/refreshButton");
    const std::string& name = LeagueModel::GetRecommendList()[0]->leagueName;
    EXPECT_TRUE(std::ranges::all_of(name, [](char letter) { return letter > 0; })) << name;
}

TEST_F(Alliance, GrowsByItselfUnderAPlayersLead)
{
    Found();
    Wait(70);
    Wait(70);
    ASSERT_FALSE(LeagueModel::ApplyList().empty());
    size_t members = LeagueModel::MemberList().size();
    int32_t newcomer = LeagueModel::ApplyList()[0].userID;
    LeagueModel::AgreeApply(newcomer);
    Step(0.1);
    EXPECT_EQ(LeagueModel::MemberList().size(), members + 1);
    EXPECT_TRUE(Text("LeagueUI/memberCountText").starts_with(Format("{0}/", members + 1)));

    const auto me = uint32_t(PlayerData::UserID());
    Get_more_info_event card;
    card.set_dst_user_id(uint32_t(newcomer));
    auto shown = Ask<Get_more_info_response>(me, eCTS_FRIEND_GET_USER_MORE_INFO, card);
    EXPECT_EQ(shown.alliance_base().alliance_name(), "Moonlit Kettle") << "the new member's card names no alliance";
    Rank_event ranking;
    ranking.set_type(RANK_TYPE_LEVEL);
    const auto ranked = Ask<Rank_response>(me, eCTS_RANK_REQUEST_RANK_EVENT, ranking);
    auto row = std::ranges::find(ranked.data().info(), uint32_t(newcomer), &Rank_info::user_id);
    ASSERT_NE(row, ranked.data().info().end());
    EXPECT_EQ(row->allnc_name(), "Moonlit Kettle");

    now += 5 * 86400'000ll;
    LeagueModel::ClientRequest_OwnerLeagueData();
    Step(0.1);
    EXPECT_GT(LeagueModel::ApplyList().size(), 10u) << "hardly anybody has applied in five days";
    const int32_t donated = LeagueModel::IsAllianceMember(newcomer)->donateValue;
    EXPECT_GT(donated, 0) << "the new member has not donated";
    for (int64_t days : {-5, 4}) {  // the clock is set back, and goes on
        now += days * 86400'000;
        LeagueModel::ClientRequest_OwnerLeagueData();
        Step(0.1);
    }
    EXPECT_GT(LeagueModel::IsAllianceMember(newcomer)->donateValue, donated) << "no donations until the former time";
}

TEST_F(Alliance, GrowsAlsoIfItAsksForMoreTrophiesThanMostPlayersHave)
{
    Found();
    const auto me = uint32_t(PlayerData::UserID());
    Alliance_update_event change;
    change.mutable_base_data()->mutable_condition()->set_type(CONDITION_TYPE_TROPHY);
    change.mutable_base_data()->mutable_condition()->set_value(4250);
    Ask<Alliance_update_response>(me, eCTS_ALLIANCE_UPDATE, change);
    Wait(70);
    auto members = [&](int32_t league) {
        Alliance_data_event event;
        event.set_alliance_id(uint32_t(league));
        return Ask<Alliance_data_response>(me, eCTS_ALLIANCE_GET_DATA, event).data().user_list();
    };
    const auto own = members(PlayerData::LeagueId());
    ASSERT_EQ(own.size(), 2);
    EXPECT_EQ(std::ranges::count(members(905), own[1].user_id(), &Alliance_user_data::user_id), 0)
        << "the new member is in two alliances";
}

// Other players' clients refuse an answer of more than 8 MB, and would have no list of alliances.
TEST_F(Alliance, CannotFillTheListsOfOthersWithEndlessTexts)
{
    const auto me = uint32_t(PlayerData::UserID());
    const std::string endless(1'000'000, 'a');
    Create_alliance_event wanted;
    wanted.mutable_base_data()->set_alliance_name("A");
    wanted.mutable_base_data()->set_notice(endless);
    EXPECT_EQ(Ask<Create_alliance_response>(me, eCTS_ALLIANCE_CREATE, wanted).status(), GAME_COMMON_STATUS_FAILED);
    Found();
    Alliance_update_event change;
    change.mutable_base_data()->set_notice(endless);
    Ask<Alliance_update_response>(me, eCTS_ALLIANCE_UPDATE, change);
    Modify_base_info_event name;
    name.set_name(endless);
    Ask<Game_common_response>(me, eCTS_GAMESER_MODIFY_BASE_INFO, name);
    Update_third_party_avatar picture;
    picture.set_url(endless);
    Ask<Game_common_response>(me, eCTS_GAMESER_SET_URL_ICON, picture);
    Alliance_data_event own;
    own.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    EXPECT_LT(Ask<Alliance_data_response>(me, eCTS_ALLIANCE_GET_DATA, own).ByteSizeLong(), 10'000u);
    auto list = Ask<Recommend_alliance_response>(Guest(), eCTS_ALLIANCE_RECOMMEND, Recommend_alliance_event());
    EXPECT_LT(list.ByteSizeLong(), 10'000u);
}

TEST_F(Alliance, DonationsRaiseItsTechnology)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    dynamic_cast<LeagueUICtrl*>(UIMgr::CurrentUI())->ShowPanel(LeagueUICtrl::JoinedLabel::Technology);
    const AllianceScienceData row = *LeagueModel::GetTechnologyTableData(BLACK_TECH_TYPE_ATTACK, 0);
    int32_t gold = PlayerData::CurrentGold(), gifts = (row.cost + row.singleCost[1] - 1) / row.singleCost[1];
    for (int32_t i = 0; i < gifts; i++) {
        EXPECT_EQ(LeagueModel::AttackLevel(), 0);
        Tap("LeagueUI/attackSection/donateButton_1");
        Step(0.5);
    }
    EXPECT_EQ(LeagueModel::AttackLevel(), 1);
    EXPECT_TRUE(Visible("LeagueUI/leagueTechnologyUpgradePanel"));
    EXPECT_EQ(PlayerData::CurrentGold(), gold - gifts * row.singleCost[1]);
    EXPECT_EQ(LeagueModel::IsAllianceMember(PlayerData::UserID())->donateValue, gifts * row.singleCost[1]);
    EXPECT_EQ(Saved().essential_data().coin(), uint64_t(PlayerData::CurrentGold()));
    EXPECT_TRUE(Visible("LeagueUI/VFX_Donate/hearts"))
        << "the hearts are not part of the window, so they would stay when it closes";

    const auto* sparkles = driver->Find("leagueTechnologyUpgradePanel/particle")->Get<engine::Particles>();
    EXPECT_TRUE(Until([&] { return sparkles->IsPlaying(); }));
    Step(2);
    driver->Press(engine::Key::Escape);
    Step(0.5);
    EXPECT_FALSE(Visible("LeagueUI/leagueTechnologyUpgradePanel"));
    while (LeagueModel::AttackLevel() == 1 && !HasFailure()) {
        Tap("LeagueUI/attackSection/donateButton_1");
        Step(0.5);
    }
    EXPECT_TRUE(Until([&] { return sparkles->IsPlaying(); })) << "only the first rise has sparkles";
}

TEST_F(Alliance, TakesADonationAtThePriceThatTheMemberSees)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    dynamic_cast<LeagueUICtrl*>(UIMgr::CurrentUI())->ShowPanel(LeagueUICtrl::JoinedLabel::Technology);
    const AllianceScienceData row = *LeagueModel::GetTechnologyTableData(BLACK_TECH_TYPE_ATTACK, 0);
    Alliance_donate_event gift;
    gift.set_black_type(BLACK_TECH_TYPE_ATTACK);
    gift.set_count(uint64_t(row.singleCost[1]));
    // The technology rises at the server, while the window still shows its first level.
    for (int32_t given = 0; given < row.cost; given += row.singleCost[1])
        Ask<Alliance_donate_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_DONATE, gift);
    Tap("LeagueUI/attackSection/donateButton_0");
    Step(0.5);
    EXPECT_EQ(NetAPI::ErrorText(), "") << "the server has thrown the player out";
    EXPECT_EQ(LeagueModel::AttackLevel(), 1);
}

TEST_F(Alliance, SellsItsGoodsOnce)
{
    Found();
    Step(1);
    ASSERT_EQ(LeagueShopModel::RefreshList().size(), size_t(LeagueShopModel::REFRESH_COUNT));
    const LeagueShopData& offer = *LeagueShopModel::RefreshList()[3].data;
    Update_specail_item_event coins;
    coins.add_data_list()->set_id(13);
    coins.mutable_data_list(0)->set_count(2000);
    Ask<Game_common_response>(uint32_t(PlayerData::UserID()), eCTS_GAMESER_UPDATE_SPECIAL_ITEM, coins);
    BackpackModel::LoadGameDataFromServer();
    Step(0.5);
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    EXPECT_TRUE(LeagueShopModel::BuyLeagueShopObject(3, offer));
    EXPECT_FALSE(LeagueShopModel::BuyLeagueShopObject(3, offer));
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    Step(0.5);

    BackpackModel::LoadGameDataFromServer();
    Step(0.5);
    EXPECT_TRUE(LeagueShopModel::RefreshList()[3].isBuy);
    EXPECT_EQ(BackpackModel::GetCount(13), 2000 - (offer.currency == 13 ? offer.basePrice : 0));

    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    dynamic_cast<LeagueUICtrl*>(UIMgr::CurrentUI())->ShowPanel(LeagueUICtrl::JoinedLabel::Shop);
    int32_t before = BackpackModel::GetCount(13);
    for (int tap = 0; tap < 2; tap++) {
        driver->Tap("LeagueUI/paidRefreshButton");
        Step(0.1);
    }
    EXPECT_FALSE(LeagueShopModel::RefreshList()[3].isBuy);
    EXPECT_EQ(BackpackModel::GetCount(13), before - LeagueShopModel::CostCount())
        << "a double tap did not cost the price of one refresh";
}

TEST_F(Alliance, FillsItsShopAnewWhenSomeOfTheGoodsNoLongerExist)
{
    Found();
    Step(1);
    Alliance_shop_data saved;
    for (uint32_t id : {999u, 1u}) saved.mutable_state_list()->add_list()->set_id(id);
    LeagueShopModel::InitServerData(&saved);
    Step(0.5);
    const auto places = Saved().game_data().extend_data().alliance_shop().state_list().list();
    ASSERT_EQ(size_t(places.size()), LeagueShopModel::RefreshList().size());
    EXPECT_EQ(int32_t(places[0].id()), LeagueShopModel::RefreshList()[0].data->id);
}

TEST_F(Alliance, KeepsItsNewGoodsWhenAnEarlierAnswerBringsTheOldOnes)
{
    Found();
    Step(1);
    Alliance_shop_data saved = Saved().game_data().extend_data().alliance_shop();
    saved.clear_next_refresh_time();  // the week is over
    LeagueShopModel::InitServerData(&saved);
    BackpackModel::LoadGameDataFromServer();  // as after midnight
    ASSERT_TRUE(LeagueShopModel::RefreshShopData());
    Step(0.5);
    std::vector<int32_t> shown, sold;
    for (const auto& place : LeagueShopModel::RefreshList()) shown.push_back(place.data->id);
    saved = Saved().game_data().extend_data().alliance_shop();
    for (const Item_state& place : saved.state_list().list()) sold.push_back(int32_t(place.id()));
    EXPECT_EQ(shown, sold);
}

TEST_F(Alliance, ItsShopHasOneFreeRefreshWhenTheServerNamesNoTime)
{
    Show("LeagueShopPanel");
    EXPECT_FALSE(Visible("LeagueShopPanel/freeRefreshButton")) << "the goods can be renewed before they are loaded";
    Alliance_shop_data saved;
    saved.mutable_state_list()->add_list()->set_id(1);
    LeagueShopModel::InitServerData(&saved);
    Step(0.1);
    EXPECT_TRUE(Visible("LeagueShopPanel/freeRefreshButton"));
    EXPECT_EQ(LeagueShopModel::CurrentTime(), 0);
    EXPECT_TRUE(LeagueShopModel::RefreshShopData());
    EXPECT_GT(LeagueShopModel::CurrentTime(), 0);
}

TEST_F(Alliance, OnlyTheLeaderCanSendAMemberAway)
{
    Found();
    // Another player joins, takes over the lead and sends the founder away.
    auto other = Ask<Login_response>(0, eCTS_LOGIN_GUEST_REGISTER, Login_event()).user_id();
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    EXPECT_EQ(Ask<Game_common_response>(other, eCTS_ALLIANCE_APPLY, apply).status(), GAME_COMMON_STATUS_SUCCESS);
    Wait(1);
    ASSERT_EQ(LeagueModel::ApplyList().size(), 1u) << "the leader did not hear of the application at once";
    auto me = uint32_t(PlayerData::UserID());
    Alliance_agree_apply_event agree;
    agree.set_user_id(other);
    Ask<Alliance_agree_apply_response>(me, eCTS_ALLIANCE_AGREE_APPLY, agree);
    Alliance_appoint_leader_event appoint;
    appoint.set_user_id(other);
    Ask<Alliance_appoint_leader_response>(me, eCTS_ALLIANCE_APPOINT_LEADER, appoint);
    LeagueModel::RefuseAllApplicants();
    Step(0.5);
    EXPECT_FALSE(LeagueModel::IsLeader()) << "the player's orders are refused, and he does not learn why";
    Alliance_kickout_user_event kick;
    kick.set_user_id(other);
    EXPECT_NE(Ask<Alliance_kickout_user_response>(me, eCTS_ALLIANCE_KICKOUT, kick).status(), GAME_COMMON_STATUS_SUCCESS)
        << "a member who does not lead could send a player away";
    kick.set_user_id(me);
    EXPECT_EQ(Ask<Alliance_kickout_user_response>(other, eCTS_ALLIANCE_KICKOUT, kick).user_list_size(), 1);
}

TEST_F(Alliance, IsLedByItsOtherRealPlayerOnceTheFounderHasLeft)
{
    Found();
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    Alliance_data_event look;
    look.set_alliance_id(apply.alliance_id());
    const auto founder = uint32_t(PlayerData::UserID());
    auto league = [&] { return Ask<Alliance_data_response>(founder, eCTS_ALLIANCE_GET_DATA, look).data(); };
    for (int i = 0; i < 3; i++) {
        Wait(60);
        for (const auto& applicant : std::vector(LeagueModel::ApplyList())) LeagueModel::AgreeApply(applicant.userID);
        Step(0.5);
    }
    const uint32_t heir = Guest();
    Ask<Game_common_response>(heir, eCTS_ALLIANCE_APPLY, apply);
    LeagueModel::AgreeApply(int32_t(heir));
    Step(0.5);
    now += 3 * 86400'000;  // the simulated members donate meanwhile
    ASSERT_GT(league().user_list_size(), 2);
    Ask<Game_common_response>(founder, eCTS_ALLIANCE_QUIT, Alliance_quit_event());
    EXPECT_EQ(league().base_data().leader_id(), heir);
}

TEST_F(Alliance, OnlyTheLeaderSeesApplicants)
{
    Found();
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    uint32_t heir = Guest();
    Ask<Game_common_response>(heir, eCTS_ALLIANCE_APPLY, apply);
    LeagueModel::AgreeApply(int32_t(heir));
    Step(0.5);
    Ask<Game_common_response>(Guest(), eCTS_ALLIANCE_APPLY, apply);
    Step(0.5);
    ASSERT_EQ(LeagueModel::ApplyList().size(), 1u);
    LeagueModel::AppointLeader(int32_t(heir));
    Step(0.5);
    EXPECT_TRUE(LeagueModel::ApplyList().empty()) << "the red dot stays, though this member can decide nothing";
    Alliance_data_event look;
    look.set_alliance_id(apply.alliance_id());
    const auto forAll = Ask<Alliance_data_response>(heir, eCTS_ALLIANCE_GET_DATA, look);
    ASSERT_EQ(forAll.data().apply_list_size(), 1);
    server.Reply(forAll);
    LeagueModel::ClientRequest_OwnerLeagueData();
    Step(0.5);
    EXPECT_TRUE(LeagueModel::ApplyList().empty()) << "the dot comes back if the server tells all members";

    Alliance_appoint_leader_event appoint;
    appoint.set_user_id(uint32_t(PlayerData::UserID()));
    Ask<Alliance_appoint_leader_response>(heir, eCTS_ALLIANCE_APPOINT_LEADER, appoint);
    Ask<Game_common_response>(Guest(), eCTS_ALLIANCE_APPLY, apply);
    Wait(1);
    EXPECT_EQ(LeagueModel::ApplyList().size(), 2u) << "the new leader does not hear of applicants";
}

TEST_F(Alliance, ATapOnAnotherMemberMovesTheMenuThere)
{
    Show("LeagueUI");
    Tap("LeagueUI/recommendList_0/joinButton");
    Step(1);
    driver->Press(engine::Key::Escape);  // closes the welcome alone
    Step(0.5);
    EXPECT_FALSE(Visible("LeagueUI/joinLeagueAnimationPanel"));
    for (int place : {0, 1}) {
        driver->Tap(driver->PlaceOf(Format("LeagueUI/memberList/row_{0}/avatarComponent", place)));
        Step(0.5);
        EXPECT_EQ(Text("LeagueUI/playerShortcutPanel/nameText"), LeagueModel::MemberList()[size_t(place)].userName);
        EXPECT_TRUE(Visible("LeagueUI/playerShortcutPanel"));
    }
    const Vec2 beside = driver->PlaceOf("LeagueUI/memberList/row_2/trophyText");
    driver->Drag(beside, beside + Vec2{0, 150});
    EXPECT_FALSE(Visible("LeagueUI/playerShortcutPanel"));
    EXPECT_NE(driver->PlaceOf("LeagueUI/memberList/row_2/trophyText"), beside) << "the swipe did not scroll the list";
}

TEST_F(Alliance, KeepsTheLaterOfTwoChangesInARow)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    for (const char* notice : {"Tea", "Soup"}) {
        driver->Tap("LeagueUI/editButton");
        LeagueModel::EditLeaguePanelData().announcement = notice;
        driver->Tap("LeagueUI/editLeaguePanel/modifyButton");
    }
    Step(0.5);
    EXPECT_EQ(LeagueModel::BaseData()->announcement, "Soup");
}

TEST_F(Alliance, KeepsAnUnsentDraftUntilItsDataIsLoadedAnew)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    Tap("LeagueUI/editButton");
    Tap("LeagueUI/editLeaguePanel/noticeInput");
    driver->Type("Tea");
    LeagueModel::ClientRequest_OwnerLeagueData();
    Step(0.5);
    Tap("LeagueUI/editLeaguePanel/closeButton");
    EXPECT_EQ(LeagueModel::EditLeaguePanelData().announcement, "Tea") << "an answer replaced what the leader typed";
    LeagueModel::ClientRequest_OwnerLeagueData();
    Step(0.5);
    EXPECT_EQ(LeagueModel::EditLeaguePanelData().announcement, "");

    LeagueModel::EditLeaguePanelData().announcement = "Soup";
    LeagueModel::ClientRequest_OwnerLeagueData();  // its answer still has the old notice
    LeagueModel::ModifyLeagueInfo();
    Step(0.5);
    EXPECT_EQ(LeagueModel::EditLeaguePanelData().announcement, "Soup") << "the next change would undo this one";
}

TEST_F(Alliance, PicturesOfAllPages)
{
    Show("LeagueUI");
    Picture("League_recommended");
    Tap("LeagueUI/notjoinedTab_1");
    Picture("League_found");
    Tap("LeagueUI/iconButton");
    Step(0.5);
    Picture("League_badges");
    UIMgr::HideAllUI();
    Found();
    Picture("League_welcome");
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    EXPECT_TRUE(Visible("LeagueUI/joinedTab_3/redPoint")) << "nothing tells of the free attack";
    Picture("League_members");
    Tap("LeagueUI/applyListButton");
    Picture("League_applicants");
    Tap("LeagueUI/leagueApplyListPanel/closeButton");
    Tap("LeagueUI/editButton");
    Picture("League_edit");
    Tap("LeagueUI/editLeaguePanel/closeButton");
    auto* window = dynamic_cast<LeagueUICtrl*>(UIMgr::CurrentUI());
    window->ShowPanel(LeagueUICtrl::JoinedLabel::Technology);
    Step(0.5);
    Picture("League_technology");
    window->ShowPanel(LeagueUICtrl::JoinedLabel::Shop);
    Step(1);
    Picture("League_shop");
    LeagueModel::ClientRequest_OtherLeagueData(905);
    window->Hide();
    Step(1);
    EXPECT_FALSE(UIMgr::IsOpen("LeagueDetailUI")) << "the player has gone on meanwhile";
    Show("LeagueUI");
    LeagueModel::ClientRequest_OtherLeagueData(905);
    Step(1);
    EXPECT_TRUE(UIMgr::IsOpen("LeagueDetailUI"));
    Picture("League_other");
}

TEST_F(Alliance, ASecondQuickTapRefusesNobodyWhoHasJustTakenThatRow)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    for (int i = 0; i < 3; i++) Ask<Game_common_response>(Guest(), eCTS_ALLIANCE_APPLY, apply);
    Wait(1);
    Tap("LeagueUI/applyListButton");
    for (const char* row : {"row_0", "row_1"}) {
        driver->Tap(engine::Format("LeagueUI/leagueApplyListPanel/{0}/refuseButton", row));
        Step(0.2);
        EXPECT_EQ(LeagueModel::ApplyList().size(), 2u);
    }
    Step(0.5);
    driver->Tap("LeagueUI/leagueApplyListPanel/row_1/refuseButton");
    Step(0.2);
    EXPECT_EQ(LeagueModel::ApplyList().size(), 1u);
}

TEST_F(Alliance, ApplicantsMayGoElsewhereWhileTheirListIsRead)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    std::vector<uint32_t> guests;
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    for (int i = 0; i < 12; i++) Ask<Game_common_response>(guests.emplace_back(Guest()), eCTS_ALLIANCE_APPLY, apply);
    Wait(35);
    Tap("LeagueUI/applyListButton");
    Join_alliance_event join;
    join.set_alliance_id(901);
    for (uint32_t guest : guests) {
        if (guest != guests.back()) Ask<Join_alliance_response>(guest, eCTS_ALLIANCE_JOIN, join);
    }
    LeagueModel::ClientRequest_OwnerLeagueData();  // as the tabs of the window do
    Step(0.5);
    EXPECT_LT(LeagueModel::ApplyList().size(), guests.size());
    Vec2 middle = driver->PlaceOf("LeagueUI/leagueApplyListPanel/closeButton") - Vec2{456, 250};
    for (float way : {-250.f, 250.f}) {
        driver->Drag(middle, middle + Vec2{0, way});
        Step(0.5);
    }
}

TEST_F(Alliance, LeaderMayAcceptMoreApplicantsAtOnceThanThereIsRoomFor)
{
    Found();
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    std::vector<uint32_t> guests;
    for (int32_t i = 0; i < LeagueModel::MaxMember(); i++)  // with the leader this is one too many
        Ask<Game_common_response>(guests.emplace_back(Guest()), eCTS_ALLIANCE_APPLY, apply);
    for (uint32_t guest : guests) LeagueModel::AgreeApply(int32_t(guest));
    Step(0.5);
    EXPECT_EQ(NetAPI::ErrorText(), "") << "the server has thrown the leader out";
    EXPECT_EQ(int32_t(LeagueModel::MemberList().size()), LeagueModel::MaxMember());
}

TEST_F(Alliance, LeaderMayTurnToAMemberWhoHasJustLeft)
{
    Found();
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    for (auto* turn : {&LeagueModel::AppointLeader, &LeagueModel::ClientRequest_KickoutPlayer}) {
        uint32_t guest = Guest();
        Ask<Game_common_response>(guest, eCTS_ALLIANCE_APPLY, apply);
        LeagueModel::AgreeApply(int32_t(guest));
        Step(0.5);
        ASSERT_TRUE(LeagueModel::IsAllianceMember(int32_t(guest)));
        Ask<Game_common_response>(guest, eCTS_ALLIANCE_QUIT, Alliance_quit_event());
        turn(int32_t(guest));
        Step(0.5);
        EXPECT_EQ(NetAPI::ErrorText(), "") << "the server has thrown the leader out";
        EXPECT_TRUE(LeagueModel::IsLeader());
        EXPECT_FALSE(LeagueModel::IsAllianceMember(int32_t(guest))) << "the leader still sees a member who has left";
    }
}

TEST_F(Alliance, PlayerWhoWasSentAwayLearnsItWhenHeDonates)
{
    Found();
    Tap("LeagueUI/joinLeagueAnimationPanel/confirmButton");
    dynamic_cast<LeagueUICtrl*>(UIMgr::CurrentUI())->ShowPanel(LeagueUICtrl::JoinedLabel::Technology);
    auto me = uint32_t(PlayerData::UserID()), guest = Guest();
    Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    Ask<Game_common_response>(guest, eCTS_ALLIANCE_APPLY, apply);
    Alliance_agree_apply_event agree;
    agree.set_user_id(guest);
    Ask<Alliance_agree_apply_response>(me, eCTS_ALLIANCE_AGREE_APPLY, agree);
    Alliance_appoint_leader_event appoint;
    appoint.set_user_id(guest);
    Ask<Alliance_appoint_leader_response>(me, eCTS_ALLIANCE_APPOINT_LEADER, appoint);
    Alliance_kickout_user_event kick;
    kick.set_user_id(me);
    Ask<Alliance_kickout_user_response>(guest, eCTS_ALLIANCE_KICKOUT, kick);
    int32_t gold = PlayerData::CurrentGold();
    Tap("LeagueUI/attackSection/donateButton_0");
    Step(0.5);
    EXPECT_EQ(NetAPI::ErrorText(), "") << "the server has thrown the player out";
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
    EXPECT_FALSE(LeagueModel::LeaguePlayer());
}

TEST_F(Alliance, FillsItsShopForANewMember)
{
    Join_alliance_event join;
    join.set_alliance_id(901);
    auto accepted = Ask<Join_alliance_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_JOIN, join).data();
    LeagueModel::JoinLeague(accepted);
    Step(0.5);
    EXPECT_EQ(LeagueShopModel::RefreshList().size(), size_t(LeagueShopModel::REFRESH_COUNT));
}

TEST_F(Alliance, AcceptanceDuringABreakIsNoticedAfterwards)
{
    LeagueBossUIModel::SetShowTip(false);  // the player has opened the window to apply
    Join_alliance_event join;
    join.set_alliance_id(901);
    Ask<Join_alliance_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_JOIN, join);
    for (int32_t league : {902, 901}) LeagueModel::SendApply(league);
    LoadGameDataMgr::RefreshAfterReconnect();
    Step(0.5);
    ASSERT_TRUE(LeagueModel::LeaguePlayer());
    EXPECT_EQ(PlayerData::LeagueId(), 901);
    EXPECT_TRUE(LeagueBossUIModel::ShowTip()) << "nothing on the island tells the player";
}

TEST_F(Alliance, LoadsTheGameAnewWhenAnApplicantTurnsOutToBeAMember)
{
    Join_alliance_event join;
    join.set_alliance_id(901);
    Ask<Join_alliance_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_JOIN, join);
    Show("LeagueUI");
    Tap("LeagueUI/recommendList_0/joinButton");
    EXPECT_EQ(NetMgr::StatusWhenDisconnected(), DisconnectStatus::Rollback)
        << "the game will not be loaded anew, so the alliance stays unknown";
}

TEST_F(Alliance, HasANameInThePlayersLanguage)
{
    uint32_t guest = Guest();
    Recommend_alliance_event about;
    for (auto [language, name] : {std::pair("English", "The Dozing Dragons"), {"Chinese", "打瞌睡的龙"}}) {
        about.set_language(language);
        Ask<Recommend_alliance_response>(guest, eCTS_ALLIANCE_RECOMMEND, about);
        Search_alliance_event search;
        search.set_name("dozing");
        auto found = Ask<Search_alliance_response>(guest, eCTS_ALLIANCE_SEARCH, search);
        ASSERT_EQ(found.base_list_size(), 1);
        EXPECT_EQ(found.base_list(0).alliance_name(), name);
    }
}

TEST_F(Alliance, ApplicantsHaveNamesThatTheirLeaderCanRead)
{
    Recommend_alliance_event about;
    about.set_language("English");
    Ask<Recommend_alliance_response>(uint32_t(PlayerData::UserID()), eCTS_ALLIANCE_RECOMMEND, about);
    Found();
    Wait(70);
    Wait(70);
    ASSERT_FALSE(LeagueModel::ApplyList().empty());
    const std::string& name = LeagueModel::ApplyList()[0].userName;
    EXPECT_TRUE(std::ranges::all_of(name, [](char letter) { return letter > 0; })) << name;
}
