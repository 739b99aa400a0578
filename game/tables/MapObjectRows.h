#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// A kind of object on the map. What the object can do is in rows with the same id in other tables, such as TapEventData
// and HarvestEventData. Lists of two numbers are ranges, from the lowest to the highest value; times are in seconds.
struct MapObjectData {
    int32_t id = 0;
    std::string standbyName;  // for the map editor; "0" is no name
    std::string currentName;  // for the map editor; "0" is no name
    int32_t name = 0;
    int32_t illustration = 0;  // the part of the handbook that shows the object, a Handbook
    std::string illustrationType;
    int32_t objectType = 0;
    std::string typeName;
    std::vector<int32_t> targetTag;  // TaskData::targetTag selects objects by these tags
    int32_t originalPrice = 0;
    std::vector<int32_t> area;  // size in cells: along x, along y
    bool save = false;
    int32_t rarity = 0;
    int32_t chainScore = 0;
    int32_t chainEffect = 0;
    int32_t level = 0;  // position in its merge chain
    int32_t describe = 0;
    bool canMerge = false;
    bool isDeadObject = false;
    int32_t isLevelComplete = 0;  // id of the object that replaces this one when the chapter is won; 0: none
    bool canScramble = false;     // raiders may collect it
    int32_t harvestScore = 0;
    bool scrambleLockTerrain = false;
    bool canDrag = false;
    bool canSelect = false;
    int32_t canSell = 0;  // 1: sold for price, 2: can be destroyed
    int32_t price = 0;
    bool ensureSale = false;
    int32_t destructType = 0;
    bool canClick = false;  // has a TapEventData
    int32_t clickAnimation = 0;
    bool initLock = false;
    bool canSpawn = false;    // has a SpawnEventData
    bool canHarvest = false;  // has a HarvestEventData
    bool detachGrid = false;  // moves freely, as monsters do
    std::vector<int32_t> liveTime;
    OutputData deadOutput;  // the object that remains when the life time ends
    int32_t clickParticle = 0;
    int32_t deadAnimation = 0;
    int32_t deadParticle = 0;
    int32_t spawnAnimation = 0;
    int32_t spawnParticle = 0;
    int32_t appearAnimation = 0;
    int32_t appearParticle = 12;  // when a light shows where the object has appeared; 12: after each purchase
    int32_t idleAnimation = 0;    // 1: shake, 2: breathe, 3: float
};
RECORD(MapObjectData, id, standbyName, currentName, name, illustration, illustrationType, objectType, typeName,
       targetTag, originalPrice, area, save, rarity, chainScore, chainEffect, level, describe, canMerge, isDeadObject,
       isLevelComplete, canScramble, harvestScore, scrambleLockTerrain, canDrag, canSelect, canSell, price, ensureSale,
       destructType, canClick, clickAnimation, initLock, canSpawn, canHarvest, detachGrid, liveTime, deadOutput,
       clickParticle, deadAnimation, deadParticle, spawnAnimation, spawnParticle, appearAnimation, appearParticle,
       idleAnimation)

// A kind of dragon that the player can own.
struct MonsterAttributesData {
    int32_t id = 0;
    std::string typeName;
    int32_t type = 0;  // a MonsterType
    int32_t dragonPower = 0;
    int32_t ap = 0;
    float moveSpeed = 0;          // world units a second
    float weightSpeed = 0;        // moveSpeed while the dragon carries something
    float collectRate = 0;        // factor for the time of a harvest
    int32_t collectCritRate = 0;  // chance, out of 10000, that a harvest in a raid counts twice
    float buildRate = 0;
    int32_t fightingValue = 0;
    int32_t unitDamage = 0;
    int32_t bloodVolume = 0;
    std::vector<float> attackDistance;
    float bulletSpeed = 0;
    float frontTime = 0;  // before the first shot
    float rearTime = 0;   // after the last shot
    int32_t bulletCount = 0;
    float spineShootTime = 0;
    float spineFrontTime = 0;
    int32_t bulletDamage = 0;
    std::vector<int32_t> diagram;  // corners of the chart that shows its strengths, in thousandths
    int32_t bulletId = 0;
    std::vector<int32_t> targetPos;
};
RECORD(MonsterAttributesData, id, typeName, type, dragonPower, ap, moveSpeed, weightSpeed, collectRate, collectCritRate,
       buildRate, fightingValue, unitDamage, bloodVolume, attackDistance, bulletSpeed, frontTime, rearTime, bulletCount,
       spineShootTime, spineFrontTime, bulletDamage, diagram, bulletId, targetPos)

// A kind of evil monster.
struct EnemyData {
    int32_t id = 0;
    std::vector<int32_t> stayTime;
    int32_t breakEventRate = 0;    // weight of attacking objects
    int32_t polluteEventRate = 0;  // weight of polluting land
    int32_t deadLandID = 0;
    int32_t polluteTime = 0;
    std::vector<float> attackDistance;
    float moveSpeed = 0;
    float bulletSpeed = 0;
    float frontTime = 0;
    float rearTime = 0;
    int32_t bulletCount = 0;
    float spineShootTime = 0;
    int32_t bulletDamage = 0;
    int32_t bulletId = 0;
};
RECORD(EnemyData, id, stayTime, breakEventRate, polluteEventRate, deadLandID, polluteTime, attackDistance, moveSpeed,
       bulletSpeed, frontTime, rearTime, bulletCount, spineShootTime, bulletDamage, bulletId)

// What taps on an object give.
struct TapEventData {
    int32_t id = 0;
    int32_t outputType = 0;  // 1: map objects, 2: a currency, 3: both
    int32_t itemType = 0;    // the currency; outputCount is the range of its amount
    bool dynamicCount = false;
    std::vector<int32_t> outputCount;
    int32_t showArrow = 0;  // when a tip invites the player to tap: a TipMode of ObjectTip.cpp
    bool showTip = false;   // the player may have to confirm a tap
    int32_t needDiamond = 0;
    float discount = 0;
    int32_t showReward = 0;
    OutputData mainOutputList;
    std::vector<int32_t> mainOutputCount;
    OutputData otherOutputList;
    std::vector<int32_t> otherOutputCount;
    OutputData extraOutputList;
    int32_t extraOutputRate = 0;  // out of 10000
    std::vector<int32_t> clickTimes;
    int32_t cooldown = 0;  // until all taps are available again; 0: never
    bool scaleSmall = false;
    bool isDestroy = false;
    bool outputInBubble = false;
};
RECORD(TapEventData, id, outputType, itemType, dynamicCount, outputCount, showArrow, showTip, needDiamond, discount,
       showReward, mainOutputList, mainOutputCount, otherOutputList, otherOutputCount, extraOutputList, extraOutputRate,
       clickTimes, cooldown, scaleSmall, isDestroy, outputInBubble)

// What dragons harvest from an object.
struct HarvestEventData {
    int32_t id = 0;
    int32_t harvestAtSameTime = 0;  // how many dragons can work on the object
    OutputData outputItems;
    int32_t time = 0;
    int32_t cooldown = 0;
    int32_t count = 0;                  // number of harvests; -1: no limit
    bool foundationCanHarvest = false;  // despite its name: the object cannot be harvested on the island
    bool scaleSmall = false;
    bool noCountDestroy = false;
    int32_t harvestTip = 0;  // as TapEventData::showArrow
};
RECORD(HarvestEventData, id, harvestAtSameTime, outputItems, time, cooldown, count, foundationCanHarvest, scaleSmall,
       noCountDestroy, harvestTip)

// What an object produces by itself.
struct SpawnEventData {
    int32_t id = 0;
    OutputData outputItems;
    std::vector<int32_t> count;
    int32_t cooldown = 0;  // despite its name how often the object produces something; -1: no limit
    std::vector<int32_t> interval;
    int32_t radius = 0;
    bool showProgressBar = false;
};
RECORD(SpawnEventData, id, outputItems, count, cooldown, interval, radius, showProgressBar)

// What it takes to destroy an object, and what is left of it.
struct DestructEventData {
    int32_t id = 0;
    int32_t hp = 0;
    std::vector<int32_t> outputCount;
    OutputData outputItems;
    std::vector<int32_t> extraOutputCount;
    OutputData extraOutputItems;
};
RECORD(DestructEventData, id, hp, outputCount, outputItems, extraOutputCount, extraOutputItems)

// A set of possible results that entries of other tables refer to (ObjectInfo::itemType 2).
struct LootData {
    int32_t id = 0;
    OutputData outputItems;
};
RECORD(LootData, id, outputItems)

// How many points of purification an orb gives.
struct LifePowerData {
    int32_t id = 0;
    int32_t value = 0;
};
RECORD(LifePowerData, id, value)

struct BuildingAttributesData {
    int32_t id = 0;
    int32_t type = 0;
    int32_t time = 0;          // how long dragons sleep in the building
    int32_t coinStorage = 0;   // how much the building adds to the limit of gold
    int32_t stoneStorage = 0;  // how much the building adds to the limit of stone
};
RECORD(BuildingAttributesData, id, type, time, coinStorage, stoneStorage)

struct MonsterPortalData {
    int32_t id = 0;
    std::vector<int32_t> typeList;  // the MonsterTypes that may come out
};
RECORD(MonsterPortalData, id, typeList)

// What merging objects of one kind gives. A rate of 10000 is certain.
struct MergeEventData {
    int32_t id = 0;
    std::vector<int32_t> mergeList;  // other kinds that can be merged with this one
    int32_t targetID = 0;
    int32_t exp = 0;
    OutputData props;                // merges in a chapter may give one of these in addition
    int32_t specialTriggerRate = 0;  // rate of one more result, which costs specialNeedDiamond gems
    int32_t extraSpecialTriggerRate = 0;
    int32_t specialNeedDiamond = 0;
    bool mustHaveOutput = false;  // extra items come with the usual result, not in its place
    int32_t extraOutputRate = 0;  // the rate at which extra items are rolled at all
    OutputData extraItems1;
    OutputData extraItems2;
    OutputData extraItems3;
    OutputData extraItems4;
    std::vector<int32_t> extraItemCount1;
    std::vector<int32_t> extraItemCount2;
    std::vector<int32_t> extraItemCount3;
    std::vector<int32_t> extraItemCount4;
    int32_t extraRate1 = 0;
    int32_t extraRate2 = 0;
    int32_t extraRate3 = 0;
    int32_t extraRate4 = 0;
};
RECORD(MergeEventData, id, mergeList, targetID, exp, props, specialTriggerRate, extraSpecialTriggerRate,
       specialNeedDiamond, mustHaveOutput, extraOutputRate, extraItems1, extraItems2, extraItems3, extraItems4,
       extraItemCount1, extraItemCount2, extraItemCount3, extraItemCount4, extraRate1, extraRate2, extraRate3,
       extraRate4)
