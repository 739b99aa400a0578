#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"

struct BossAttributesData;
struct BossLevelData;

enum class BossState {
    Locked,     // the alliance's level is too low for it
    Waiting,    // for the bosses before it
    Attacking,  // the first living boss: the one to fight now
    Dead
};
struct LeagueBossItemData {
    const BossLevelData* bossLevelData = nullptr;
    const BossAttributesData* data = nullptr;
    BossState state = BossState::Locked;
    float life = 1;  // from 1 down to 0
};

// The bosses of the player's alliance, which its members fight one after another. The server keeps the life of each
// boss. When all bosses are dead, they return with the next round. The server sets the rounds' length, usually a day.
class LeagueBossUIModel {
public:
    static void LoadServerData();
    static inline engine::GameEvent<> Event_NewDataCome;

    static const std::vector<LeagueBossItemData>& AllLeagueBossItemDataList();
    static int32_t GetIsAttackingBoss();  // index of the first living boss in the list, or the last index
    static int32_t RefreshTime();         // id of the timer that runs until the next round

    // The boss that the player has tapped, by its level.
    static int32_t UIItemIndex();
    static void SetUIItemIndex(int32_t level);
    static const LeagueBossItemData* Chosen();  // null when the list has no such boss

    // Whether the alliance's button on the main screen has a mark: for each new round, and for a new member, until the
    // button is tapped.
    static bool ShowTip();
    static void SetShowTip(bool show);
    // The end of the last known round, in seconds of the server's clock; 0 for none.
    static int64_t RoundEnd();
    static void SetRoundEnd(int64_t time);
};
