#pragma once
#include <array>

#include "engine/Names.h"

class NoviceWelfareItem;

// The welcome gifts for the first days of new players, and the piggy bank that saves gems for the last of these days.
// It is shown in NoviceWelfareUI, and on the page of check-ins in place of the calendar.
class NoviceWelfareContent : public Component {
public:
    void Created() override;

    void RefreshUI();

    // Text, number of gems, and their icon. The window and the page of check-ins differ in this.
    std::string_view savedToday = "{0}{1}{2}";

    Label* FIELD(todayReward);
    // The digits of the piggy bank's counter, and the next digits, which roll in from below.
    std::vector<Label*> FIELD(diamondDigits), FIELD(diamondNextDigits);
    std::vector<NoviceWelfareItem*> FIELD(noviceWelfareReward);
    Button* FIELD(receiveNoviceButton);
    Image* FIELD(receiveNoviceImage);
    Label* FIELD(receiveNoviceText);
    Image* FIELD(noviceAnimationIcon);  // the stamp that is animated onto a gift when the player takes it
    Node* FIELD(pig);
    std::vector<Node*> FIELD(animationArray);  // gems that fall into the pig

private:
    void OnReceiveButtonClick();
    void RefreshReceiveNoviceButtonStatus();
    void RefreshNoviceBank(int32_t diamonds);
    void ResetAnimationMember();
    void PlayReceived(const std::vector<NoviceWelfareItem*>& items, int32_t before, int32_t after);
};
