#pragma once
#include <cstdint>

#include "engine/core/Event.h"

// What is on the screen. It decides which rules hold everywhere else.
enum class GameState {
    LoginModel,       // before and during login
    MainSceneMode,    // the player's own island
    PlunderMode,      // a raid on somebody else's
    LevelModel,       // a chapter on its own map
    ChooseLevelMode,  // the choice of a chapter
    EventTemplate,    // the large festival's own scene
    TestChapter,
};

// What every feature has to agree on: the game mode and a few switches of the player's.
class GlobalVariable {
public:
    static ::GameState GameState();
    static void SetGameState(::GameState mode);  // tells everybody, also when it stays the same
    static engine::Event<::GameState>& Event_GameStateChange();

    static bool AutoCollect();
    static void SetAutoCollect(bool on);
    static bool IsConfirmClick();  // some taps are asked about first
    static void SetIsConfirmClick(bool on);

    static constexpr int32_t BASE_CAMP = 0;  // the island's place among the chapters
};
