#pragma once
#include <array>

#include "engine/Names.h"

class NoviceWelfareItem;

// A newcomer's days with their presents, and the bank that saves diamonds for the last one. It stands in a window of
// its own and in place of the calendar.
class NoviceWelfareContent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshUI();

    Label *noviceBankTitle = nullptr, *noviceBankDes = nullptr, *todayReward = nullptr, *diamondDes = nullptr;
    // The counter's digits, and those that roll in from below.
    std::vector<Label*> diamondDigits, diamondNextDigits;
    std::vector<NoviceWelfareItem*> noviceWelfareReward;
    Button* receiveNoviceButton = nullptr;
    Image* receiveNoviceImage = nullptr;
    Label* receiveNoviceText = nullptr;
    Image* noviceAnimationIcon = nullptr;  // the stamp
    Node* pig = nullptr;
    std::vector<Node*> animationArray;  // diamonds that fall into it

private:
    void OnReceiveButtonClick();
    void RefreshButton();
    void RefreshNoviceBank(int32_t diamonds);
    void ResetAnimationMember();
    void PlayReceived(const std::vector<int32_t>& days, int32_t before, int32_t after);
};
