#include "game/net/ReplyRule.h"

#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"

using namespace GameProto;

namespace {

using Message = google::protobuf::Message;
using Verdict = ReplyRule::Verdict;

int32_t StatusOf(const Message* reply, const char* field = "status")
{
    return reply->GetReflection()->GetEnumValue(*reply, reply->GetDescriptor()->FindFieldByName(field));
}

Verdict Rejected(int32_t status)
{
    return {false, status == GAME_COMMON_STATUS_NIL ? "" : Codec::ShortName(Game_common_status(status))};
}

Verdict Always(const Message*) { return {true, ""}; }

// Never reported as a success: the callback reads the result from the message itself.
Verdict Never(const Message*) { return {}; }

// The given statuses count as a success too. After any other one the game is loaded again, except after NIL.
template <int32_t... alsoAccepted>
Verdict Status(const Message* reply)
{
    int32_t status = StatusOf(reply);
    bool isAccepted = ((status == GAME_COMMON_STATUS_SUCCESS) || ... || (status == alsoAccepted));
    return isAccepted ? Always(reply) : Rejected(status);
}

// For requests whose refusal the callback handles.
template <int32_t... alsoAccepted>
Verdict StatusWithoutReload(const Message* reply)
{
    return {Status<alsoAccepted...>(reply).isSucceed, ""};
}

// Like Status, for an answer with a list of statuses, all of which must be a success.
Verdict EveryStatus(const Message* reply)
{
    Verdict verdict = Always(reply);
    for (int32_t status : static_cast<const Game_common_response_list*>(reply)->status_list()) {
        if (status != GAME_COMMON_STATUS_SUCCESS) verdict = Rejected(status);
    }
    return verdict;
}

// Like Status, for activities, which have their result in the field "type".
Verdict ActivityStatus(const Message* reply)
{
    bool succeeded = StatusOf(reply, "type") == RECEIVE_ACTIVITY_RESPONSE_SUCCESS;
    return succeeded ? Always(reply) : Rejected(GAME_COMMON_STATUS_FAILED);
}

// Like Status, for the large festival.
Verdict FestivalStatus(const Message* reply)
{
    bool succeeded = StatusOf(reply) == LARGE_FESTIVAL_EVENT_STATUS_SUCCESS;
    return succeeded ? Always(reply) : Rejected(GAME_COMMON_STATUS_FAILED);
}

Verdict Lottery(const Message* reply)
{
    auto status = Large_festival_event_status(StatusOf(reply));
    if (status == LARGE_FESTIVAL_EVENT_STATUS_SUCCESS) return Always(reply);
    return {false, Codec::ShortName(status)};
}

// An empty ranking is not a success, but no reason to load the game again either.
Verdict Ranking(const Message* reply)
{
    return StatusOf(reply) == GAME_COMMON_STATUS_RANK_EMPTY ? Verdict() : Status<>(reply);
}

Verdict Ticket(const Message* reply) { return {StatusOf(reply) != RechargeProto::CREATE_TICKET_STATUS_NIL, ""}; }

Verdict Friend(const Message* reply)
{
    int32_t status = StatusOf(reply);
    bool refused = status == GAME_COMMON_STATUS_FAILED || status == GAME_COMMON_STATUS_ID_ERROR;
    return refused ? Rejected(status) : Always(reply);
}

template <class T>
ReplyRule Of(int32_t cmd, Verdict (*judge)(const Message*))
{
    return {cmd, &T::default_instance(), judge};
}

std::vector<ReplyRule> AllRules()
{
    using enum NetAPIDef::Id;
    return {
        Of<Plunder_data>(eSTC_ACCESS_FIRST_TEST, Never),
        {eSTC_ACCESS_HEART_PACKET, nullptr, Never},
        {eSTC_ACCESS_GET_TIME, nullptr, Always},
        {eSTC_ACCESS_SEND_LOGIN_ERROR, nullptr, Never},
        Of<Login_data>(eSTC_GAMESER_GET_GAME_INFO, Never),
        Of<Login_data>(eSTC_GAMESER_GET_SAVE_INDEX, Never),
        Of<Game_common_response>(eSTC_GAMESER_MODIFY_BASE_INFO, Status<>),
        {eSTC_GAMESER_UPDATE_ALLIANCE_ID, nullptr, Never},
        Of<Friend_list_response>(eSTC_GAMESER_PUSH_APPLY_DATA, Status<>),
        Of<Active_push_response>(eSTC_GAMESER_ACTIVE_PUSH, Always),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_ARMY_INFO, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_SIGN, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_ENTER_LEVEL, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_FINISH_LEVEL, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_LEVEL_ADD_DATA, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_REPORT_LEVEL_ACTION, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_OBJECT, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_FLOATING, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_MONSTER, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_RENAME_MONSTER_NAME, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_MONSTER_COLLECT, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_MONSTER_BUILT, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_MONSTER_ENTER_HOME, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_MONSTER_EXIT_HOME, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_GET_DAILY_BOX, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_ACT_TREASURE_BOX, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_MONSTER_LAY_DOWN, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_DEL_DARK_COORD, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_BUY_PROTECT_TIME, Status<>),
        Of<Game_common_response_list>(eSTC_GAMESER_ACT_SHOP, EveryStatus),
        Of<Purchase_response>(eSTC_GAMESER_ACT_PURCHASE, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UNLOCK_FOGGY, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_TERRAIN_STATE, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_AVATAR_EVENT, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_ACT_AP, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_MATERIAL, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_CREATE_NEW_TASK, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_TASK, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_FINISH_TASK, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_OBJECT_MERGE, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_GET_VIP_REWARD, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_VIP_SHOP, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_BUY_VIP_SHOP, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_SAVE_TUTORIAL, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_FREE_PLUNDER, Status<>),
        Of<Server_send_purchase_rewared>(eSTC_GAMESER_NOTIFY_PURCHASE, Always),
        {eSTC_GAMESER_NOTIFY_UNLOCK_FIRST_ADVANCE_AREA, nullptr, Always},
        Of<Response_cost_diamond_total>(eSTC_GAMESER_COST_DIAMOND_TOTAL, StatusWithoutReload<GAME_COMMON_STATUS_NIL>),
        Of<Game_common_response>(eSTC_GAMESER_RESET_PLUNDER_SHOW, Status<>),
        Of<Week_card_data_response>(eSTC_GAMESER_GET_WEEK_CARD_INFO, StatusWithoutReload<>),
        Of<Week_card_reward_event_response>(eSTC_GAMESER_GET_WEEK_CARD_REWARD, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_SET_URL_ICON, Status<>),
        Of<Buy_special_item_response>(eSTC_GAMESER_BUY_SPECIAL_ITEM, Status<>),
        Of<Extend_data_response>(eSTC_GAMESER_GET_EXTEND_DATA, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_EVOLVE_MONSTER, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UPDATE_SPECIAL_ITEM, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_SIGN_REWARD, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_FESTIVAL_EXCHANGE, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_FESTIVAL_MERGE, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_ALLIANCE_SHOP, Status<>),
        Of<Game_common_response>(eSTC_GAMESER_UNLOCK_PAY_BOX, Status<>),
        {sSTC_GAMESER_LINK_ERROR, nullptr, Never},
        {eSTC_ERROR_FLOW, nullptr, Never},
        Of<Login_response>(eSTC_LOGIN_LOGIN, Always),
        Of<Login_response>(eSTC_LOGIN_CHECK, Always),
        Of<Login_response>(eSTC_LOGIN_BIND, Always),
        Of<Login_response>(eSTC_LOGIN_UPDATE_MAIL, Always),
        Of<Login_response>(eSTC_LOGIN_GUEST_REGISTER, Always),
        Of<RechargeProto::Create_ticket_response>(eSTC_CREATE_TICKET, Ticket),
        Of<RechargeProto::Restore_ticket_response>(eSTC_QUERY_TICKET, StatusWithoutReload<>),
        Of<RechargeProto::Cancel_ticket_response>(eSTC_CANCEL_PURCHASE, StatusWithoutReload<>),
        Of<RechargeProto::Thirdparty_pay_flag_response>(eSTC_LOGIN_GET_THIRD_PAY_FLAG, Always),
        Of<Id_card_cert_response>(eSTC_LOGIN_ID_CARD_CERT, Always),
        Of<Game_common_response>(eSTC_ALLIANCE_CHAT_EVENT, Status<>),
        Of<Chat_event>(eSTC_ALLIANCE_CHAT_MSG, Never),
        Of<Game_common_response>(eSTC_ALLIANCE_APPLY,
                                 Status<GAME_COMMON_STATUS_NOT_NEED_APPLY, GAME_COMMON_STATUS_FORBID_JOIN>),
        Of<Join_alliance_response>(eSTC_ALLIANCE_JOIN,
                                   Status<GAME_COMMON_STATUS_MORE_THAN_MAX_MEMBER, GAME_COMMON_STATUS_NEED_APPLY,
                                          GAME_COMMON_STATUS_FORBID_JOIN>),
        Of<Recommend_alliance_response>(eSTC_ALLIANCE_RECOMMEND, Status<>),
        Of<Search_alliance_response>(eSTC_ALLIANCE_SEARCH, Status<>),
        Of<Create_alliance_response>(eSTC_ALLIANCE_CREATE, Status<GAME_COMMON_STATUS_ALLIANCE_NAME_EXIST>),
        Of<Alliance_data_response>(eSTC_ALLIANCE_GET_DATA, Status<GAME_COMMON_STATUS_NOT_EXIST>),
        Of<Alliance_update_response>(eSTC_ALLIANCE_UPDATE, Status<GAME_COMMON_STATUS_ALLIANCE_NAME_EXIST>),
        Of<Alliance_agree_apply_response>(eSTC_ALLIANCE_AGREE_APPLY, Status<GAME_COMMON_STATUS_ALREADY_IN_ALLIANCE>),
        Of<Alliance_delete_apply_response>(eSTC_ALLIANCE_DELETE_APPLY, Status<>),
        Of<Alliance_appoint_leader_response>(eSTC_ALLIANCE_APPOINT_LEADER, Status<>),
        Of<Alliance_kickout_user_response>(eSTC_ALLIANCE_KICKOUT, Status<>),
        Of<Game_common_response>(eSTC_ALLIANCE_QUIT, Status<>),
        Of<Alliance_donate_response>(eSTC_ALLIANCE_DONATE, Status<>),
        Of<Alliance_boss_level_response>(
            eSTC_ALLIANCE_LEVEL_BOSS,
            StatusWithoutReload<GAME_COMMON_STATUS_BOSS_ALREADY_DEAD, GAME_COMMON_STATUS_BOSS_DEAD>),
        Of<Alliance_extend_response>(eSTC_ALLIANCE_EXTEND_EVENT, StatusWithoutReload<>),
        Of<Act_friend_response>(eSTC_FRIEND_ACT_FRIEND, Friend),
        Of<Friend_list_response>(eSTC_FRIEND_GET_FRIEND_LIST, Status<>),
        Of<Friend_ap_response>(eSTC_FRIEND_ACT_AP, Friend),
        Of<Find_friend_response>(eSTC_FRIEND_FIND_FIRNED, Status<>),
        Of<Get_more_info_response>(eSTC_FRIEND_GET_USER_MORE_INFO, Always),
        Of<Plunder_response>(eSTC_PLUNDER_EVENT, Never),
        Of<Plunder_rank_response>(eSTC_PLUNDER_RANK_EVENT, Never),
        Of<Game_common_response>(eSTC_MESSAGE_WORLD_CHAT_EVENT, Status<>),
        Of<Chat_event>(eSTC_MESSAGE_WORLD_CHAT_MSG, Never),
        Of<Notice_data_response>(eSTC_MESSAGE_NOTICE_DATA_EVENT, StatusWithoutReload<>),
        Of<Game_common_response>(eSTC_MESSAGE_REPORT_EVENT, Status<>),
        Of<Get_deal_data_reponse>(eSTC_MESSAGE_GET_DEAL_DATA, Always),
        Of<Get_mail_list_response>(eSTC_MESSAGE_GET_MAIL_LIST, StatusWithoutReload<>),
        Of<Game_common_response>(eSTC_MESSAGE_STATUS_READ, Status<>),
        Of<Game_common_response>(eSTC_MESSAGE_STATUS_NOT_RECEIVED, Status<>),
        Of<Received_mail_response>(eSTC_MESSAGE_RECEIVED_MAIL, StatusWithoutReload<>),
        Of<Game_common_response>(eSTC_MESSAGE_DELETE_MAIL, Status<>),
        Of<Received_all_mail_response>(eSTC_MESSAGE_RECEIVED_ALL, StatusWithoutReload<>),
        Of<Game_common_response>(eSTC_MESSAGE_DELETE_ALL, Status<>),
        Of<Response_get_check_activity>(eSTC_GET_SIGNIN_DATA, Status<>),
        Of<Response_check_reward>(eSTC_ACT_SIGNIN_DATA, Status<>),
        Of<Novice_reward_response>(eSTC_GET_NOVICE_REWARD, Status<>),
        Of<Get_all_activity_data_response>(eSTC_GET_ACTIVITY_INFO, Status<>),
        Of<Act_activity_data_response>(eSTC_UPDATE_ACTIVITY_INFO, ActivityStatus),
        Of<Act_activity_data_response>(eSTC_GET_ACTIVITY_REWARD, ActivityStatus),
        Of<Get_single_activity_data_response>(eSTC_GET_SINGLE_ACTIVITY, StatusWithoutReload<>),
        Of<Get_plunder_stage_data_response>(eSTC_GET_PLUNDER_STAGE_DATA, StatusWithoutReload<GAME_COMMON_STATUS_NIL>),
        Of<Game_common_response>(eSTC_RECEIVE_PLUNDER_STAGE_REWARD, Status<>),
        Of<Act_activity_data_response>(eSTC_DEAL_MARKET, ActivityStatus),
        Of<Act_activity_data_response>(eSTC_DEAL_ROULETTE, ActivityStatus),
        Of<Get_limited_time_package_response>(eSTC_CMD_GET_LIMITED_TIME_PACKAGE,
                                              Status<GAME_COMMON_STATUS_NO_ELIGIBLE_ACTIVITIES>),
        Of<Exchange_limited_time_package_response>(eSTC_CMD_BUY_LIMITED_TIME_PACKAGE, Status<>),
        Of<Act_activity_data_response>(eSTC_CMD_ACT_DIAMOND_EXCHANGE, ActivityStatus),
        Of<Act_activity_data_response>(eSTC_CMD_ACT_BASIC_DATA_EXCHANGE, ActivityStatus),
        Of<Act_activity_data_response>(eSTC_CMD_ACT_EVOLVE_MONSTER, ActivityStatus),
        Of<Easter_egg_response>(eSTC_ACTIVITY_EASTER_EGG, Never),
        Of<Rank_response>(eSTC_RANK_REQUEST_RANK_EVENT, Ranking),
        Of<Alliance_rank_response>(eSTC_RANK_REQUEST_ALLIANCE_RANK, StatusWithoutReload<>),
        Of<Response_large_festival_event_data>(eSTC_GET_LARGE_FESTIVAL_EVENT_DATA, StatusWithoutReload<>),
        Of<Large_festival_event_common_response>(eSTC_EVENT_BUY_TICKET, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_INCREASE_LEVEL, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_BUY_SHOP_PRODUCT, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_SPECIAL_OFFER_PRODUCT, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_GET_REWARD, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_GET_DAILY_TICKET, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_UPDATE_EXP, FestivalStatus),
        Of<Event_use_ticket_play_lotter_response>(eSTC_EVENT_PLAY_LOTTERY, Lottery),
        Of<Large_festival_event_common_response>(eSTC_EVENT_ENTER_LEVEL, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_COMPLETE_TASK, FestivalStatus),
        Of<Get_festival_open_data_response>(eSTC_EVENT_GET_OPEN_DATA, Always),
        Of<Large_festival_event_common_response>(eSTC_EVENT_EXCHANGE_SCORE_REWARD, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_MERGE_REWARD, FestivalStatus),
        Of<Large_festival_event_common_response>(eSTC_EVENT_MD_ACTIVITY, FestivalStatus),
        Of<Common_item>(eSTC_NOTIFY_LOTTER_STAGE_REWARD, Never),
        Of<Get_activity_task_config_response>(eSTC_GET_ACTIVITY_TASK_EVENT_DATA, Never),
        Of<Game_common_response>(eSTC_UPDATE_ACTIVITY_TASK_PROGRESS, Never),
        Of<Game_common_response>(eSTC_FINISH_ACTIVITY_TASK, Never),
        Of<Game_common_response>(eSTC_GET_ACTIVITY_TASK_DAILY_REWARD, Never),
        Of<Game_common_response>(eSTC_GET_ACTIVITY_TASK_REWARD, Never),
        Of<Large_festival_event_common_response>(eSTC_EVENT_NOT_OPEN, Never),
        Of<Game_common_response>(eSTC_LOGSER_MTP_BROADCAST_DTAT, Status<>),
    };
}

}  // namespace

const ReplyRule* ReplyRule::Find(int32_t cmd)
{
    static const auto rules = [] {
        std::unordered_map<int32_t, ReplyRule> all;
        for (const ReplyRule& rule : AllRules()) all.emplace(rule.cmd, rule);
        return all;
    }();
    auto found = rules.find(cmd);
    return found == rules.end() ? nullptr : &found->second;
}
