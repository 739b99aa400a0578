#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

enum class MailType : int32_t { SystemMail, MonthlyCard, ActivityMail };

struct MailData {
    uint32_t index = 0;  // by which the server knows it, together with its level
    int32_t level = 0;
    MailType type = MailType::SystemMail;
    std::string title, content;
    int32_t sendTime = 0;  // seconds of the server's clock
    bool isRead = false;
    bool isReceive = false;  // its rewards have been taken
    std::vector<CommonRewardData> rewardList;

    bool HasRewardsToTake() const { return !isReceive && !rewardList.empty(); }
};

// The player's mailbox. The server keeps it; here is its latest copy, in which letters change as soon as the player
// reads or deletes them. Rewards are given once the server has booked them.
class MailModel {
public:
    // An answer that comes while the player is reading changes nothing.
    static void RequestMailList();

    // Letters are named by their places in this list, which only these calls change.
    static const std::vector<MailData>& MailDataList();
    static void SortAllMail();  // unread ones first, then the latest

    static void ReadMail(size_t place);
    static void ReceiveMail(size_t place);
    static void RequestServerRecieveAllMail();
    static void RemoveMailData(size_t place);
    static void DeleteMailData();  // all that hold no more rewards

    static int32_t UnReadMailCount();
    static int32_t UnReciveMailCount();  // those with rewards to take

    // Days after this one, whatever became of its letters; nothing without that card.
    static std::optional<int32_t> MonthCardDaysLeft(int32_t card);

    static engine::Event<int32_t>& Event_MailUnReadCountChange();
    static engine::Event<>& Event_MonthCardDataRefresh();  // the whole list is new
    static engine::Event<>& Event_MailReceived();          // rewards have been taken

    static std::string DateText(int64_t seconds);
};
