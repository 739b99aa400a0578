#pragma once
#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "game/features/alliance/LeagueData.h"
#include "game/features/alliance/LeagueLevels.h"

namespace engine {
class Node;
}

namespace GameProto {
class Alliance_response_data;
}

// The player's alliance with its members and applicants. For a player without one: the alliances that he could join,
// and the draft of one that he could found. The server keeps all of it but the draft; this class asks it for each
// change and then raises the events below.
class LeagueModel : public LeagueLevels {
public:
    static void LoadGameDataFromServer();

    static bool LeaguePlayer() { return BaseData() != nullptr; }
    static const LeagueBaseData* BaseData();  // null without an alliance
    static void SetLevel(int32_t level);      // for members, after a victory over a boss
    static bool IsLeader();                   // the player leads his alliance
    static std::vector<LeaguePlayerData>& MemberList();
    static const std::vector<LeaguePlayerData>& ApplyList();
    static const LeaguePlayerData* IsAllianceMember(int32_t userId);  // null for players who are no members

    static void ClientRequest_OwnerLeagueData();
    // Takes the data of the player's alliance. If its level has risen, Event_LeagueUpgrade is raised.
    static void LeagueUpgrade(const GameProto::Alliance_response_data& data);
    // After a reconnection: requests the news that the server could not send meanwhile.
    static void RequestMissedNews();

    // ---- founding, joining and leaving: these ask the server
    static void FoundLeague();      // founds the alliance that CreateLeaguePanelData describes, for gems
    static int32_t CreateExpend();  // gems that founding an alliance costs
    // Joins an alliance that takes in everybody. Calls hasChanged when it no longer takes in the player.
    static void ClientRequest_JoinLeague(const LeagueBaseData& league, std::function<void()> hasChanged);
    // Applies to an alliance whose leader decides. Calls answered with false when it no longer takes applications.
    static void ClientRequest_SendApply(const LeagueBaseData& league, std::function<void(bool hasApplied)> answered);
    static void LeaveLeague();

    // ---- joining and leaving: these change the model once the server has agreed
    static void JoinLeague(const GameProto::Alliance_response_data& data);
    static void ExitLeague();
    static void SendApply(int32_t leagueId);  // notes that the player has applied there
    static bool HasBeenSent(int32_t leagueId);

    // ---- what leaders do: these ask the server
    static void ClientRequest_KickoutPlayer(int32_t userId);
    static void AppointLeader(int32_t userId);  // makes another member the leader
    static void AgreeApply(int32_t userId);
    static void RefuseApply(int32_t userId);
    static void RefuseAllApplicants();
    static void ModifyLeagueInfo();  // sends EditLeaguePanelData

    static void ConfirmLevelUp();  // the player has seen what the alliance's new level brings

    // ---- other alliances
    static void ClientRequest_RecommendList();
    static std::array<const LeagueBaseData*, 3> GetRecommendList();  // the three to show; null for missing ones
    static void ClearRecommendList();             // drops these three, so that the next ones are shown
    static bool HasRecommendations();             // for RecommendLanguage
    static LanguageTypeEnum RecommendLanguage();  // the player's language, until he chooses another one
    static void SetRecommendLanguage(LanguageTypeEnum language);
    // Searches by name. Calls answered with the alliances found, or with nullopt when the server has sent no result. A
    // new search replaces one under way.
    static void ClientRequest_SearchLeague(const std::string& name,
                                           std::function<void(std::optional<std::vector<LeagueBaseData>>)> answered);
    static bool IsSearching();  // the answer to a search is still due
    // Opens the window about that alliance with the answer. Ignored while another such request is under way.
    static void ClientRequest_OtherLeagueData(int32_t leagueId);

    // ---- the forms of founders and leaders. Each form writes into its draft.
    static LeagueBaseData& CreateLeaguePanelData();
    static LeagueBaseData& EditLeaguePanelData();  // an answer about the alliance replaces it, unless it is in use
    static void SetEditForm(engine::Node* form);   // the draft is in use while this form is open
    static constexpr int32_t League_Icon_Count = 15;
    static const std::vector<LeagueIconItemData>& IconList();
    static const std::vector<LeagueConditionItemData>& ConditionList();
    static void SelectIcon(int32_t index);  // selects this badge only
    static void SelectCondition(int32_t index);
    static int32_t GetConditionIndex(const LeagueBaseData& data);  // in ConditionList; 0 when it is not there
    static std::string ConditionOf(const LeagueBaseData& data);    // in words

    // ---- the order of members
    enum class SortTag { None, LevelUp, LevelDown, CupUp, CupDown, ContributionUp, ContributionDown, TimeUp, TimeDown };
    static void SortingMemberList(std::vector<LeaguePlayerData>& members, SortTag tag);

    static inline engine::GameEvent<> Event_RefreshRecommendList;
    static inline engine::GameEvent<> Event_RefreshLeague;
    static inline engine::GameEvent<> Event_JoinLeagueSuccess;
    static inline engine::GameEvent<> Event_CreateLeagueSuccess;
    static inline engine::GameEvent<> Event_ModifyLeagueSuccess;
    static inline engine::GameEvent<> Event_AgreeApply;
    static inline engine::GameEvent<> Event_RefuseApply;
    static inline engine::GameEvent<> Event_RefreshApplyList;
    static inline engine::GameEvent<> Event_KickoutPlayer;
    static inline engine::GameEvent<> Event_AppointLeader;
    static inline engine::GameEvent<> Event_LeagueUpgrade;

private:
    static void Enter(const GameProto::Alliance_response_data& data);
    static void InitializeLeagueData(const GameProto::Alliance_response_data& data, bool displayLevelUp);
};
