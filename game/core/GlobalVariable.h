#pragma once
#include <cstdint>

#include "engine/core/Event.h"

namespace GameProto {
class Player_data;
}

// What is on the screen. It decides which rules hold everywhere else.
enum class GameState {
    LoginModel,       // before and during login
    MainSceneMode,    // the player's own island
    PlunderMode,      // a raid on somebody else's
    LevelModel,       // a chapter on its own map
    ChooseLevelMode,  // the choice of a chapter
    EventTemplate,    // the large festival's own scene
    TestChapter,      // a chapter that is only tried out
};

// Where the player is. On maps of several kinds the answer often differs between a chapter, one that is only tried out
// and the festival, so none of these speaks for two of them.
bool OnIsland();
bool InRaid();
bool InChapter();
bool InFestival();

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

    static bool IsMiracleItem(int32_t id);  // one of the rarest objects, at the end of its chain

    // Stands in a list for a player of whom the server sent nothing.
    static GameProto::Player_data GetGPPlayerData();

    static constexpr int32_t BASE_CAMP = 0;  // the island's place among the chapters
};
