#pragma once
#include "engine/Names.h"

// The view of boss fights and duels. A separate camera draws the battlefield over the island, whose map stays loaded.
class WorldWarMgr : public Component {
public:
    void Created() override;
    void LateUpdate() override;

    static void InitLeagueBoss();             // opens LeagueBossUI, which begins the fight
    static void InitPlunderChallenge();       // opens PlunderBattleUI for a duel
    static bool IsOpen();                     // from the beginning of a fight until Recovery
    static void Recovery();                   // back to the island and the window from which the player came
    static void AbnormalDisconnectionInit();  // ends the fight because the game ends or is loaded anew

    static inline GameEvent<> Event_Recovered;  // the player is back on the island after a fight

private:
    void SwitchToWarUI(std::string_view window, std::string_view warPanel);
    void Show(bool on);

    Camera* FIELD(warCamera);
    float nearest = 0;  // the camera's smallest size; narrow windows need a larger one
    Group* FIELD(bossUIBG);
    Node* FIELD(bossUIBGDown);
    std::string_view hideUIString;  // the window from which the player came
    std::string_view panel;         // the panel of the fight; empty without one
};
