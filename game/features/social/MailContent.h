#pragma once
#include "engine/Names.h"

struct MailData;

// The opened letter: its words, and what came with it.
class MailContent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowMailInfo(const MailData& mail);

private:
    Label *mailTitleText = nullptr, *mailTypeText = nullptr, *expireDateText = nullptr, *mailContentText = nullptr;
    Node* view = nullptr;     // of the words
    Node* rewards = nullptr;  // with its list
    ListView* rewardList = nullptr;
};
