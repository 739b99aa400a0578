#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

enum class MailType : int32_t { SystemMail, MonthlyCard, ActivityMail };

struct MailData {
    uint32_t index = 0;  // the server identifies a letter by index and level together
    int32_t level = 0;
    MailType type = MailType::SystemMail;
    std::string title, content;
    int64_t sendTime = 0;  // seconds of the server's clock
    bool isRead = false;
    bool isReceive = false;  // the player has taken the rewards
    std::vector<CommonRewardData> rewardList;

    bool HasRewardsToTake() const { return !isReceive && !rewardList.empty(); }
};

// The player's mailbox: a copy of the letters on the server. Letters are marked as read or deleted here at once,
// without waiting for the server. Rewards are given only after the server has booked them.
class MailModel {
public:
    static void RequestMailList();  // while the mail window is open, only the player's first list is taken

    // The calls below name a letter by its place in this list. Sorting, deleting and fetching change the places.
    static const std::vector<MailData>& MailDataList();
    static void SortAllMail();  // unread ones first, then the latest

    static void ReadMail(size_t place);
    static void ReceiveMail(size_t place);
    static void RequestServerRecieveAllMail();
    static void RemoveMailData(size_t place);
    static void DeleteMailData();  // deletes all letters without rewards to take

    static int32_t UnReadMailCount();
    // How many letters were not received yet when they were fetched, with rewards or without. 0 once all were taken
    // together; taking a single letter changes nothing.
    static int32_t UnReciveMailCount();

    // Days for which a monthly card is still valid after today, also when its letters are deleted. nullopt if the
    // player has no such card.
    static std::optional<int32_t> MonthCardDaysLeft(int32_t card);

    static inline engine::GameEvent<int32_t> Event_MailUnReadCountChange;
    static inline engine::GameEvent<> Event_MonthCardDataRefresh;  // the letters have been fetched
    static inline engine::GameEvent<> Event_RewardsReceived;       // the rewards of letters have been given

    static std::string DateText(int64_t seconds);
};
