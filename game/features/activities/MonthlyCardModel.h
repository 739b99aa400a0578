#pragma once

// What a monthly card adds beside its daily letter: nothing yet.
class MonthlyCardModel {
public:
    static bool CheckDouble() { return false; }       // check-ins at weekends give twice as much as without the card
    static bool ExclusiveChatBox() { return false; }  // the player's words have a frame of their own
    static bool ShowTipUI() { return false; }         // a hint at the card is due
    static bool CanReceive() { return false; }        // a present of the card is waiting
};
