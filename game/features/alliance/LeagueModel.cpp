#include "game/features/alliance/LeagueModel.h"

#include <network.pb.h>

#include <set>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueDetailUICtrl.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/proto/Codec.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/PaidRequest.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

struct State : Owner {
    std::optional<LeagueBaseData> baseData;
    std::vector<LeaguePlayerData> members, applicants;
    std::vector<LeagueBaseData> recommended;
    std::set<int32_t> appliedTo;  // ids of alliances
    LeagueBaseData toCreate, toEdit;
    Ref<Node> editForm;  // the form that shows toEdit
    LanguageTypeEnum recommendLanguage = L10NMgr::GetGameLanguageType();
    LanguageTypeEnum recommendedIn = recommendLanguage;  // the language of the last answer
    std::vector<LeagueIconItemData> icons;
    std::vector<LeagueConditionItemData> conditions;

    Request league{LeagueModel::RequestMissedNews};  // for the player's own alliance
    Request otherLeague, recommendRequest, search;

    PaidRequest founding;
    Request joining{ReloadIfLost::Yes}, leaving, appointing, kicking, editing;
    // One request for each alliance and each applicant, so that the player can go on to the next one at once.
    std::map<int32_t, Request> applications;  // by the alliance's id
    std::map<int32_t, Request> decisions;     // by the applicant's id; 0 refuses all of them
};
PerGame<State> S;

// The state with the badges and conditions from which leaders and founders choose. The loader clears both, because an
// update may have changed the tables.
State& WithChoices()
{
    constexpr int32_t openToAllText = 25800001;
    State& s = S();
    if (!s.icons.empty()) return s;
    for (int32_t i = 0; i < LeagueModel::League_Icon_Count; i++) s.icons.push_back({i, SharedLooks::GetLeagueIcon(i)});
    s.conditions = {{CONDITION_TYPE_NIL, 0, L10NMgr::GetText(openToAllText)},
                    {CONDITION_TYPE_FORBID, 0, L10NMgr::GetText(Words::Closed)}};
    // An alliance can require the trophies for the first level of any grade. In the lowest grade it is the second
    // level, because the first needs none.
    constexpr size_t levelsPerGrade = 5;
    const auto& ranks = TableDataMgr::GetAllRankDatas();
    if (ranks.size() < 2) return s;
    for (size_t i = 0; i < ranks.size(); i += levelsPerGrade) {
        int32_t trophies = ranks[std::max<size_t>(i, 1)]->needScore;
        s.conditions.push_back({CONDITION_TYPE_TROPHY, trophies, Format(">{0}", trophies)});
    }
    return s;
}

void SetMembers(const google::protobuf::RepeatedPtrField<Alliance_user_data>& records)
{
    S().members.clear();
    for (const Alliance_user_data& member : records) S().members.emplace_back(member, *S().baseData);
}

bool HasPlayer(const Alliance_response_data& league)
{
    return std::ranges::count(league.user_list(), uint32_t(PlayerData::UserID()), &Alliance_user_data::user_id);
}

// Only the leader can answer applicants. For other members the list stays empty, so that no mark calls them there.
void SetApplicants(const google::protobuf::RepeatedPtrField<Alliance_user_data>& records)
{
    S().applicants.clear();
    if (!LeagueModel::IsLeader()) return;
    for (const Alliance_user_data& applicant : records) S().applicants.emplace_back(applicant);
}

bool CheckTrophies(const LeagueBaseData& league)
{
    constexpr int32_t tooFewTrophiesText = 25700006;
    if (league.conditionType != CONDITION_TYPE_TROPHY || PlayerData::TrophyCount() >= league.conditionValue)
        return true;
    AnimMgr::PlayThirdLevelTip(tooFewTrophiesText);
    return false;
}

// Called when the leader has accepted an applicant. He no longer applies: he has joined this alliance, or was already
// in another one.
void RemoveApplicant(int32_t applicant, const google::protobuf::RepeatedPtrField<Alliance_user_data>& members)
{
    std::erase_if(S().applicants, [&](const LeaguePlayerData& one) { return one.userID == applicant; });
    SetMembers(members);
    S().baseData->memberCount = members.size();
    AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_APPLY_ACCEPT_COUNT);
    LeagueModel::Event_AgreeApply().Raise();
}

// Refuses one applicant, or all of them for 0.
void SendRefusal(int32_t userId)
{
    Alliance_delete_apply_event event;
    event.set_user_id(uint32_t(userId));
    event.set_delete_all_apply(userId == 0);
    auto answered = [userId](const Alliance_delete_apply_response& reply, Outcome outcome) {
        constexpr int32_t refusedText = 25700004;
        if (outcome == Outcome::No) LeagueModel::ClientRequest_OwnerLeagueData();  // another member may lead now
        if (outcome != Outcome::Yes) return;
        SetApplicants(reply.apply_list());
        LeagueModel::Event_RefuseApply().Raise();
        if (userId) AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_APPLY_REFUSE_COUNT);
        AnimMgr::PlayThirdLevelTip(refusedText);
    };
    S().decisions[userId].Send(&S(), eCTS_ALLIANCE_DELETE_APPLY, &event, answered);
}

// Handles messages that the server sends without a request: an alliance has accepted the player, or the list of
// applicants to his own alliance has changed.
void ServerPush_LeagueRelated(int32_t, const NetMgr::Message* message, bool)
{
    const auto& push = static_cast<const Active_push_response&>(*message);
    auto data = Codec::Payload<Alliance_response_data>(push.any_data());
    if (!push.has_any_data() || !data) return;
    if (push.type() == ACTIVE_PUSH_TYPE_AGREE_APPLY) LeagueModel::JoinLeague(*data);
    if (push.type() != ACTIVE_PUSH_TYPE_APPLY_LIST) return;
    // The player may have become the leader since his alliance was loaded.
    const bool isToLead = int32_t(data->base_data().leader_id()) == PlayerData::UserID();
    if (isToLead && !LeagueModel::IsLeader()) return LeagueModel::ClientRequest_OwnerLeagueData();
    SetApplicants(data->apply_list());
    LeagueModel::Event_RefreshApplyList().Raise();
}

}  // namespace

void LeagueModel::LoadGameDataFromServer()
{
    State& s = S();
    s.CancelAll();
    NetMgr::RegisterServerPushMessage(eSTC_GAMESER_ACTIVE_PUSH, ServerPush_LeagueRelated);
    s.league.Forget();
    ResetTechnology();
    SetDisplayLevelUp(false);
    s.baseData.reset();
    s.members.clear();
    s.applicants.clear();
    s.appliedTo.clear();
    s.recommended.clear();
    s.recommendLanguage = L10NMgr::GetGameLanguageType();
    s.icons.clear();
    s.conditions.clear();
    s.toCreate = s.toEdit = {};
    PlayerData::LeagueId() ? ClientRequest_OwnerLeagueData() : ClientRequest_RecommendList();
}

// ---- the player's own alliance

const LeagueBaseData* LeagueModel::BaseData() { return S().baseData ? &*S().baseData : nullptr; }
void LeagueModel::SetLevel(int32_t level) { S().baseData->level = level; }
bool LeagueModel::IsLeader() { return LeaguePlayer() && BaseData()->leaderID == PlayerData::UserID(); }
std::vector<LeaguePlayerData>& LeagueModel::MemberList() { return S().members; }
const std::vector<LeaguePlayerData>& LeagueModel::ApplyList() { return S().applicants; }

const LeaguePlayerData* LeagueModel::IsAllianceMember(int32_t userId)
{
    auto member = std::ranges::find(S().members, userId, &LeaguePlayerData::userID);
    return member == S().members.end() ? nullptr : &*member;
}

void LeagueModel::ClientRequest_OwnerLeagueData()
{
    Alliance_data_event event;
    event.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    auto answered = [](const Alliance_data_response& league, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        if (HasPlayer(league.data())) {
            InitializeLeagueData(league.data(), league.display_level_up());
        } else {
            ExitLeague();  // the alliance has ended, or has sent the player away
        }
        Event_RefreshLeague().Raise();
    };
    S().league.Forget();  // only the latest answer counts
    S().league.Send(&S(), eCTS_ALLIANCE_GET_DATA, &event, answered);
}

// Asks for news that the server could not send while there was no connection. A member reloads his alliance with its
// applicants. For a player without one, each alliance to which he has applied is checked: it may have accepted him.
void LeagueModel::RequestMissedNews()
{
    if (PlayerData::LeagueId()) return ClientRequest_OwnerLeagueData();
    auto answered = [](const Alliance_data_response& league, Outcome outcome) {
        if (outcome == Outcome::Yes && HasPlayer(league.data()) && !LeaguePlayer()) JoinLeague(league.data());
    };
    for (int32_t id : S().appliedTo) {
        Alliance_data_event event;
        event.set_alliance_id(uint32_t(id));
        Request().Send(&S(), eCTS_ALLIANCE_GET_DATA, &event, answered);
    }
}

void LeagueModel::InitializeLeagueData(const Alliance_response_data& data, bool displayLevelUp)
{
    State& s = S();
    s.baseData.emplace(data.base_data());
    // The leader may be typing, or may have sent a change that this answer lacks.
    bool keepsDraft = s.editing.IsUnderWay() || (s.editForm && s.editForm->IsActiveInTree());
    if (!keepsDraft) s.toEdit = *s.baseData;
    PlayerData::SetLeagueId(s.baseData->id);
    s.appliedTo.clear();  // a player who leaves may apply again
    SetApplicants(data.apply_list());
    SetMembers(data.user_list());
    LeagueBossUIModel::LoadServerData();
    ResetTechnology();
    InitializeTechnologyData(data.black_tech());
    SetDisplayLevelUp(displayLevelUp);
}

// Also reloads the backpack, because the reply with the backpack contains the alliance shop, too.
void LeagueModel::Enter(const Alliance_response_data& data)
{
    S().league.Forget();  // drops a reply from before the player joined, which would undo this
    InitializeLeagueData(data, false);
    BackpackModel::LoadGameDataFromServer();
}

void LeagueModel::LeagueUpgrade(const Alliance_response_data& data)
{
    if (!LeaguePlayer()) return;  // the player has left it meanwhile
    const int32_t before = BaseData()->level;
    InitializeLeagueData(data, false);
    if (BaseData()->level > before) Event_LeagueUpgrade().Raise();
}

void LeagueModel::FoundLeague()
{
    State& s = S();
    if (s.founding.IsUnderWay()) return;
    if (PlayerData::CurrentGem() < CreateExpend()) return CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
    Create_alliance_event event;
    *event.mutable_base_data() = LeagueBaseData::ConverClientDataToServer(s.toCreate);
    const CommonRewardData price(DirectModificationDataID::Gem, CreateExpend());
    auto answered = [price](const Create_alliance_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        if (reply.status() == GAME_COMMON_STATUS_SUCCESS) {
            Enter(reply.data());
            return Event_CreateLeagueSuccess().Raise();
        }
        PaidRequest::GiveBack(price);  // PaidRequest refunds by itself only after No
        AnimMgr::PlayThirdLevelTip(Words::NameIsTaken);
    };
    s.founding.Send(&s, eCTS_ALLIANCE_CREATE, &event, price, answered);
}

void LeagueModel::ClientRequest_JoinLeague(const LeagueBaseData& league, std::function<void()> hasChanged)
{
    if (S().joining.IsUnderWay() || !CheckTrophies(league)) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_APPLY_TOTAL_COUNT);
    Join_alliance_event event;
    event.set_alliance_id(uint32_t(league.id));
    auto answered = [hasChanged = std::move(hasChanged)](const Join_alliance_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        if (reply.status() != GAME_COMMON_STATUS_SUCCESS) return hasChanged();
        JoinLeague(reply.data());
    };
    S().joining.Send(&S(), eCTS_ALLIANCE_JOIN, &event, std::move(answered));
}

void LeagueModel::ClientRequest_SendApply(const LeagueBaseData& league, std::function<void(bool hasApplied)> answered)
{
    constexpr int32_t alreadyAppliedText = 26400010;
    if (HasBeenSent(league.id)) return AnimMgr::PlayThirdLevelTip(alreadyAppliedText);
    if (!CheckTrophies(league)) return;
    Apply_alliance_event event;
    event.set_alliance_id(uint32_t(league.id));
    auto heard = [id = league.id, answered = std::move(answered)](const Game_common_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        bool hasApplied = reply.status() == GAME_COMMON_STATUS_SUCCESS;
        if (hasApplied) SendApply(id);
        answered(hasApplied);
    };
    S().applications[league.id].Send(&S(), eCTS_ALLIANCE_APPLY, &event, std::move(heard));
}

void LeagueModel::LeaveLeague()
{
    if (!LeaguePlayer()) return;
    Alliance_quit_event event;
    event.set_alliance_id(uint32_t(BaseData()->id));
    auto answered = [](const Game_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        ExitLeague();
        Event_RefreshLeague().Raise();
    };
    S().leaving.Send(&S(), eCTS_ALLIANCE_QUIT, &event, answered);
}

void LeagueModel::JoinLeague(const Alliance_response_data& data)
{
    Enter(data);
    Event_JoinLeagueSuccess().Raise();
}

void LeagueModel::ExitLeague()
{
    State& s = S();
    s.league.Forget();
    s.baseData.reset();
    s.members.clear();
    s.applicants.clear();
    PlayerData::SetLeagueId(0);
    LeagueBossUIModel::SetRoundEnd(0);
    ResetTechnology();
    SetDisplayLevelUp(false);
    if (!HasRecommendations()) ClientRequest_RecommendList();  // members do not load them at the login
}

int32_t LeagueModel::CreateExpend() { return ConstValueMgr::Constant(302); }

void LeagueModel::SendApply(int32_t leagueId) { S().appliedTo.insert(leagueId); }
bool LeagueModel::HasBeenSent(int32_t leagueId) { return S().appliedTo.contains(leagueId); }

// ---- what leaders do

void LeagueModel::ClientRequest_KickoutPlayer(int32_t userId)
{
    if (!IsAllianceMember(userId)) return;  // he has gone since the menu beside him was opened
    Alliance_kickout_user_event event;
    event.set_user_id(uint32_t(userId));
    auto answered = [](const Alliance_kickout_user_response& reply, Outcome outcome) {
        if (outcome == Outcome::No) ClientRequest_OwnerLeagueData();  // another member may lead now
        if (outcome != Outcome::Yes || !LeaguePlayer()) return;
        SetMembers(reply.user_list());
        S().baseData->memberCount = int32_t(S().members.size());
        Event_KickoutPlayer().Raise();
    };
    S().kicking.Send(&S(), eCTS_ALLIANCE_KICKOUT, &event, answered);
}

void LeagueModel::AppointLeader(int32_t userId)
{
    if (!IsAllianceMember(userId)) return;
    Alliance_appoint_leader_event event;
    event.set_user_id(uint32_t(userId));
    auto answered = [](const Alliance_appoint_leader_response& reply, Outcome outcome) {
        if (outcome == Outcome::No) ClientRequest_OwnerLeagueData();  // the member may have left
        if (outcome != Outcome::Yes || !LeaguePlayer()) return;
        S().baseData.emplace(reply.base_data());
        for (LeaguePlayerData& member : S().members) member.leaderID = S().baseData->leaderID;
        S().applicants.clear();
        Event_RefreshApplyList().Raise();
        Event_AppointLeader().Raise();
    };
    S().appointing.Send(&S(), eCTS_ALLIANCE_APPOINT_LEADER, &event, answered);
}

void LeagueModel::AgreeApply(int32_t userId)
{
    constexpr int32_t allianceIsFullText = 25700002;
    if (int32_t(S().members.size()) >= MaxMember()) {
        return AnimMgr::PlayThirdLevelTip(allianceIsFullText);
    }
    Alliance_agree_apply_event event;
    event.set_user_id(uint32_t(userId));
    auto answered = [userId](const Alliance_agree_apply_response& reply, Outcome outcome) {
        constexpr int32_t newMemberText = 25700011, isInAnotherAllianceText = 25700003;
        if (outcome == Outcome::No) ClientRequest_OwnerLeagueData();  // others may have taken the last places
        if (outcome != Outcome::Yes) return;
        if (LeaguePlayer()) RemoveApplicant(userId, reply.user_list());
        bool hasJoined = reply.status() == GAME_COMMON_STATUS_SUCCESS;
        AnimMgr::PlayThirdLevelTip(hasJoined ? newMemberText : isInAnotherAllianceText);
    };
    S().decisions[userId].Send(&S(), eCTS_ALLIANCE_AGREE_APPLY, &event, answered);
}

void LeagueModel::RefuseApply(int32_t userId) { SendRefusal(userId); }
void LeagueModel::RefuseAllApplicants() { SendRefusal(0); }

void LeagueModel::ModifyLeagueInfo()
{
    Alliance_update_event event;
    *event.mutable_base_data() = LeagueBaseData::ConverClientDataToServer(S().toEdit);
    auto answered = [](const Alliance_update_response& reply, Outcome outcome) {
        constexpr int32_t savedText = 25600007;
        if (outcome == Outcome::No) ClientRequest_OwnerLeagueData();  // another member may lead now
        if (outcome != Outcome::Yes) return;
        bool isDone = reply.status() == GAME_COMMON_STATUS_SUCCESS;
        if (isDone && LeaguePlayer()) {
            S().baseData.emplace(reply.base_data());
            for (LeaguePlayerData& member : S().members) member.leagueIcon = S().baseData->icon;
            Event_ModifyLeagueSuccess().Raise();
        }
        AnimMgr::PlayThirdLevelTip(isDone ? savedText : Words::NameIsTaken);
    };
    S().editing.Forget();  // only the latest reply counts; it includes the earlier changes
    S().editing.Send(&S(), eCTS_ALLIANCE_UPDATE, &event, answered);
}

void LeagueModel::ConfirmLevelUp()
{
    SetDisplayLevelUp(false);
    Alliance_extend_event seen;
    seen.set_type(ACT_EXTEND_TYPE_DISPLAY_LEVEL_UP);
    NetMgr::Send(eCTS_ALLIANCE_EXTEND_EVENT, &seen,
                 [](int32_t, const NetMgr::Message*, bool) { Debug::Log("向服务器上报，展示联盟升级界面完成"); });
}

// ---- other alliances

void LeagueModel::ClientRequest_RecommendList()
{
    Recommend_alliance_event event;
    event.set_language(LeagueBaseData::NameOf(S().recommendLanguage));
    auto answered = [language = S().recommendLanguage](const Recommend_alliance_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        S().recommendedIn = language;
        S().recommended = std::vector<LeagueBaseData>(reply.base_list().begin(), reply.base_list().end());
        Event_RefreshRecommendList().Raise();
    };
    S().recommendRequest.Send(&S(), eCTS_ALLIANCE_RECOMMEND, &event, answered);
}

std::array<const LeagueBaseData*, 3> LeagueModel::GetRecommendList()
{
    std::array<const LeagueBaseData*, 3> shown{};
    for (size_t i = 0; i < std::min(shown.size(), S().recommended.size()); i++) shown[i] = &S().recommended[i];
    return shown;
}

void LeagueModel::ClearRecommendList()
{
    auto& all = S().recommended;
    all.erase(all.begin(), all.begin() + ptrdiff_t(std::min<size_t>(all.size(), 3)));
}

bool LeagueModel::HasRecommendations()
{
    return !S().recommended.empty() && S().recommendedIn == S().recommendLanguage;
}

LanguageTypeEnum LeagueModel::RecommendLanguage() { return S().recommendLanguage; }
void LeagueModel::SetRecommendLanguage(LanguageTypeEnum language) { S().recommendLanguage = language; }

void LeagueModel::ClientRequest_SearchLeague(const std::string& name,
                                             std::function<void(std::optional<std::vector<LeagueBaseData>>)> answered)
{
    Search_alliance_event event;
    event.set_name(name);
    auto heard = [answered = std::move(answered)](const Search_alliance_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return answered(std::nullopt);
        answered(std::vector<LeagueBaseData>(reply.base_list().begin(), reply.base_list().end()));
    };
    S().search.Forget();
    S().search.Send(&S(), eCTS_ALLIANCE_SEARCH, &event, std::move(heard));
}

bool LeagueModel::IsSearching() { return S().search.IsUnderWay(); }

void LeagueModel::ClientRequest_OtherLeagueData(int32_t leagueId)
{
    Alliance_data_event event;
    event.set_alliance_id(uint32_t(leagueId));
    auto answered = [asker = UIMgr::CurrentUI()](const Alliance_data_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes || UIMgr::CurrentUI() != asker) return;  // the player may have gone on meanwhile
        if (reply.status() == GAME_COMMON_STATUS_SUCCESS) {
            LeagueDetailUICtrl::Open(reply.data());
        } else {
            AnimMgr::PlayThirdLevelTip(Words::NoSuchAlliance);
        }
    };
    S().otherLeague.Send(&S(), eCTS_ALLIANCE_GET_DATA, &event, answered);
}

// ---- the forms of founders and leaders

LeagueBaseData& LeagueModel::CreateLeaguePanelData() { return S().toCreate; }
LeagueBaseData& LeagueModel::EditLeaguePanelData() { return S().toEdit; }
void LeagueModel::SetEditForm(Node* form) { S().editForm = form; }
const std::vector<LeagueIconItemData>& LeagueModel::IconList() { return WithChoices().icons; }
const std::vector<LeagueConditionItemData>& LeagueModel::ConditionList() { return WithChoices().conditions; }

void LeagueModel::SelectIcon(int32_t index)
{
    for (LeagueIconItemData& icon : WithChoices().icons) icon.isSelected = icon.index == index;
}

void LeagueModel::SelectCondition(int32_t index)
{
    auto& conditions = WithChoices().conditions;
    for (size_t i = 0; i < conditions.size(); i++) conditions[i].isSelected = int32_t(i) == index;
}

int32_t LeagueModel::GetConditionIndex(const LeagueBaseData& data)
{
    const auto& all = ConditionList();
    auto found = std::ranges::find_if(all, [&](const LeagueConditionItemData& one) {
        return one.conditionType == data.conditionType && one.conditionValue == data.conditionValue;
    });
    return found == all.end() ? 0 : int32_t(found - all.begin());
}

std::string LeagueModel::ConditionOf(const LeagueBaseData& data)
{
    return ConditionList()[size_t(GetConditionIndex(data))].describe;
}

// ---- the order of members

void LeagueModel::SortingMemberList(std::vector<LeaguePlayerData>& members, SortTag tag)
{
    // For TimeUp: members who are online first (their offlineTime is 0), then those who left last.
    auto away = [](const LeaguePlayerData& member) {
        return member.offlineTime == 0 ? INT64_MIN : -member.offlineTime;
    };
    auto key = [&](const LeaguePlayerData& member) -> int64_t {
        switch (tag) {
            case SortTag::LevelUp:
                return member.level;
            case SortTag::LevelDown:
                return -member.level;
            case SortTag::CupUp:
                return member.trophyCount;
            case SortTag::CupDown:
                return -member.trophyCount;
            case SortTag::ContributionUp:
                return member.donateValue;
            case SortTag::ContributionDown:
                return -member.donateValue;
            case SortTag::TimeUp:
                return away(member);
            case SortTag::TimeDown:
                return -away(member);
            case SortTag::None:
                return 0;
        }
        return 0;
    };
    std::ranges::stable_sort(members, {}, key);
}
