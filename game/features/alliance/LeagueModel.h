#pragma once
#include <array>
#include <optional>
#include <vector>

#include "game/features/alliance/LeagueData.h"
#include "game/features/alliance/LeagueLevels.h"

namespace GameProto {
class Alliance_agree_apply_response;
class Alliance_delete_apply_response;
class Alliance_response_data;
enum Active_push_type : int;
}  // namespace GameProto
enum class Outcome;

// The player's alliance with its members and those who want to join; without one, the alliances that could be joined
// and the one that could be founded. The server keeps all of it. Panels ask it themselves and hand over its answers.
class LeagueModel : public LeagueLevels {
public:
    static void LoadGameDataFromServer();

    static bool LeaguePlayer() { return BaseData() != nullptr; }
    static const LeagueBaseData* BaseData();  // null without an alliance
    static bool IsLeader();                   // the player leads it
    static std::vector<LeaguePlayerData>& MemberList();
    static const std::vector<LeaguePlayerData>& ApplyList();
    static const LeaguePlayerData* IsAllianceMember(int32_t userId);  // null for others

    static void ClientRequest_OwnerLeagueData();
    static void TakeUpAfterBreak();  // what the server has told meanwhile is lost

    // ---- in and out
    static void CreateLeague(const GameProto::Alliance_response_data& data);  // once it is paid for
    static void JoinLeague(const GameProto::Alliance_response_data& data);
    static void ExitLeague();
    static int32_t CreateExpend();  // gems

    // For every answer that changes something. A refusal is told. After it, and after a lost answer, the alliance may
    // no longer be what it seemed, and is asked for again.
    static bool HasAgreed(Outcome outcome);
    // The same for whoever is in none. When he is in one all the same, its news was lost, and the game is loaded anew.
    static bool HasAgreedToJoin(Outcome outcome, int32_t status);

    static void SendApply(int32_t leagueId);
    static bool HasBeenSent(int32_t leagueId);

    // ---- what leaders do
    static void ClientRequest_KickoutPlayer(int32_t userId);
    static void AppointLeader(const GameProto::Alliance_base_data& record);
    static void AgreeApply(int32_t userId, const GameProto::Alliance_agree_apply_response& reply);
    static void RefuseApply(const GameProto::Alliance_delete_apply_response& reply);
    static void ModifyLeagueInfo(const GameProto::Alliance_base_data& record);

    // ---- other alliances
    static void ClientRequest_RecommendList();
    static std::array<const LeagueBaseData*, 3> GetRecommendList();  // null where there are no more
    static void ClearRecommendList();                                // those three have been seen
    static bool HasRecommendations();
    static LanguageTypeEnum RecommendLanguage();
    static void SetRecommendLanguage(LanguageTypeEnum language);
    static void ClientRequest_OtherLeagueData(int32_t leagueId);  // opens its page

    // ---- what founders and leaders write down
    static LeagueBaseData& CreateLeaguePanelData();
    static LeagueBaseData& EditLeaguePanelData();
    static constexpr int32_t League_Icon_Count = 15;
    static const std::vector<LeagueIconItemData>& IconList();
    static const std::vector<LeagueConditionItemData>& ConditionList();
    static void SelectIcon(int32_t index);  // and no other
    static void SelectCondition(int32_t index);
    static int32_t GetConditionIndex(const LeagueBaseData& data);  // 0 for a condition that cannot be chosen
    static std::string ConditionOf(const LeagueBaseData& data);    // in words, whatever it is

    // ---- the order of members
    enum class SortTag { None, LevelUp, LevelDown, CupUp, CupDown, ContributionUp, ContributionDown, TimeUp, TimeDown };
    static void SortingMemberList(std::vector<LeaguePlayerData>& members, SortTag tag);

    static engine::Event<>& Event_RefreshRecommendList();
    static engine::Event<>& Event_RefreshLeague();
    static engine::Event<>& Event_JoinLeagueSuccess();
    static engine::Event<>& Event_CreateLeagueSuccess();
    static engine::Event<>& Event_ModifyLeagueSuccess();
    static engine::Event<>& Event_AgreeApply();
    static engine::Event<>& Event_RefuseApply();
    static engine::Event<>& Event_RefreshApplyList();
    static engine::Event<>& Event_KickoutPlayer();

private:
    static void Enter(const GameProto::Alliance_response_data& data);
    static void InitializeLeagueData(const GameProto::Alliance_response_data& data, bool displayLevelUp);
};
