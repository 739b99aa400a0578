#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"

struct BossAttributesData;
struct BossLevelData;

enum class BossState {
    Locked,  // the alliance's level does not go so far
    Waiting,
    Attacking,  // the first that lives
    Dead
};
struct LeagueBossItemData {
    const BossLevelData* bossLevelData = nullptr;
    const BossAttributesData* data = nullptr;
    BossState state = BossState::Locked;
    float life = 1;  // what is left of it
};

// The ladder of bosses that the player's alliance climbs. The server keeps how much life each of them has left.
class LeagueBossUIModel {
public:
    static void LoadServerData();
    static engine::Event<>& Event_NewDataCome();

    static const std::vector<LeagueBossItemData>& AllLeagueBossItemDataList();
    static int32_t GetIsAttackingBoss();  // its place in the list; the last one's when all are beaten
    static int32_t RefreshTime();         // the timer until the next attack is free

    static int32_t UIItemIndex();  // the level that the player has chosen
    static void SetUIItemIndex(int32_t level);
    static const LeagueBossItemData* Chosen();

    // The alliance's button tells of the bosses until its window is opened, and again with each of their turns.
    static bool ShowTip();
    static void SetShowTip(bool show);
    static int32_t NextTurn();  // when it begins, by the server's clock
    static void SetNextTurn(int32_t seconds);
};
