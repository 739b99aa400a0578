#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"

struct MailData;

// A letter in the list of the mail window.
class MailItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(const MailData& mail, bool isSelect);

    Event<int32_t> Event_MailBeSelect;  // with the row's index

private:
    Button* mailButton = nullptr;
    Image* background = nullptr;
    Image* typeIcon = nullptr;
    Label* titleText = nullptr;
    Label* timeText = nullptr;
    Node* unReadMark = nullptr;
};
