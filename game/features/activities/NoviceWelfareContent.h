#pragma once
#include <array>

#include "engine/Names.h"

class NoviceWelfareItem;

// The welcome gifts for the first days of new players, and the piggy bank that saves gems for the last of these days.
// It is shown in NoviceWelfareUI, and on the page of check-ins in place of the calendar.
class NoviceWelfareContent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshUI();

    // Text, number of gems, and their icon. The window and the page of check-ins differ in this.
    std::string_view savedToday = "{0}{1}{2}";

    Label* todayReward = nullptr;
    // The digits of the piggy bank's counter, and the next digits, which roll in from below.
    std::vector<Label*> diamondDigits, diamondNextDigits;
    std::vector<NoviceWelfareItem*> noviceWelfareReward;
    Button* receiveNoviceButton = nullptr;
    Image* receiveNoviceImage = nullptr;
    Label* receiveNoviceText = nullptr;
    Image* noviceAnimationIcon = nullptr;  // the stamp that is animated onto a gift when the player takes it
    Node* pig = nullptr;
    std::vector<Node*> animationArray;  // gems that fall into the pig

private:
    void OnReceiveButtonClick();
    void RefreshReceiveNoviceButtonStatus();
    void RefreshNoviceBank(int32_t diamonds);
    void ResetAnimationMember();
    void PlayReceived(const std::vector<NoviceWelfareItem*>& items, int32_t before, int32_t after);
};
