#pragma once
#include "engine/Names.h"

class MailRewardItem;
struct MailData;

// Shows the opened letter: its text and its rewards.
class MailContentInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowMailInfo(const MailData& mail);

private:
    Label *mailTitleText = nullptr, *mailTypeText = nullptr, *expireDateText = nullptr, *mailContentText = nullptr;
    Node* view = nullptr;     // holds mailContentText
    Node* rewards = nullptr;  // holds rewardItemList
    std::vector<MailRewardItem*> rewardItemList;
    Button* showAllRewardButton = nullptr;  // for letters with more rewards than there is room for

    Dict<int32_t, int32_t> allRewards;  // how many of each item the letter holds
};
