#pragma once
#include "engine/Names.h"

struct MailData;

// Shows the opened letter: its text and its rewards.
class MailContent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowMailInfo(const MailData& mail);

private:
    Label *mailTitleText = nullptr, *mailTypeText = nullptr, *expireDateText = nullptr, *mailContentText = nullptr;
    Node* view = nullptr;     // holds mailContentText
    Node* rewards = nullptr;  // holds rewardList
    ListView* rewardList = nullptr;
};
