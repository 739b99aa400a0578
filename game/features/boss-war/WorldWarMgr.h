#pragma once
#include "engine/Names.h"

// The view of a war. It has a camera of its own, which shows the field in front of the island; that stays as it was
// left.
class WorldWarMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

    static void InitLeagueBoss();  // its panel begins the war
    static void InitPlunderChallenge();
    static bool IsOpen();                     // until Recovery, there is no island to go back to
    static void Recovery();                   // home, to the window from which the player came
    static void AbnormalDisconnectionInit();  // the game itself ends or begins anew, and the war with it

private:
    void Enter(std::string_view window, std::string_view warPanel);
    void Show(bool on);

    Camera* warCamera = nullptr;
    float nearest = 0;  // the camera's size in usual windows
    Group* bossUIBG = nullptr;
    Node* bossUIBGDown = nullptr;
    std::string_view hideUIString, panel;  // the window from which the player came, and that of the war
};
