#pragma once
#include <cstdint>

#include "engine/core/Event.h"

namespace GameProto {
class Player_data;
}

// What the player is doing. Many rules of the game depend on it.
enum class GameState {
    LoginModel,       // before and during login
    MainSceneMode,    // the player's own island
    PlunderMode,      // a raid on another player's island
    LevelModel,       // a chapter on its own map
    ChooseLevelMode,  // the player is choosing a chapter
    EventTemplate,    // the large festival's own map
    TestChapter,      // the developers' test map
};

// Where the player is. Each of these is true in one GameState only: InChapter() is false on the developers' test map
// and in the large festival, because rules often differ there.
bool OnIsland();
bool InRaid();
bool InChapter();
bool InFestival();

// What depends on the place. Conditions that mean one of these ask for it, and not for the place itself.
bool ServerKnowsMap();        // so changes of its land and objects are reported; only on the island
bool ObjectsHaveTimedJobs();  // everywhere but in raids
bool EvilMonstersRoam();      // in chapters and in the large festival

// Global values that every feature may read: the GameState and a few switches that the player sets.
class GlobalVariable {
public:
    static ::GameState GameState();
    static void SetGameState(::GameState mode);  // raises the event even when the state stays the same
    static inline engine::GameEvent<::GameState> Event_GameStateChange;

    static bool AutoCollect();
    static void SetAutoCollect(bool on);
    static bool IsConfirmClick();  // whether taps on some objects must be confirmed first
    static void SetIsConfirmClick(bool on);

    static bool IsMiracleItem(int32_t id);  // whether the object is a wonder, the last and rarest of its merge chain

    // A placeholder named "********", for list entries whose player data the server did not send.
    static GameProto::Player_data GetGPPlayerData();

    static constexpr int32_t BASE_CAMP = 0;  // the chapter index that stands for the island
};
