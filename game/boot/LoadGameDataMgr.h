#pragma once
#include "engine/core/Event.h"

namespace GameProto {
class Login_data;
}

// Fetches the player's saved game once they have logged in, and hands each part of it to whom it belongs.
class LoadGameDataMgr {
public:
    static void InitFromGameServer();

    // After a short break the island that stands goes on, and asks only for what may have changed meanwhile.
    static void TakeUpAfterBreak();

    // The little that is new with every login.
    static void LoadServerEveryUpdateGameData(const GameProto::Login_data& data);

    static bool DataLoadOver();  // since the last connection began
    static void SetDataLoadOver(bool over);
    static engine::Event<>& Event_LoadGameDataOver();
};
