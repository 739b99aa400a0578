#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/Record.h"

// A player level. The last row is the highest.
struct RoleExpData {
    int32_t id = 0;
    int32_t exp = 0;                  // experience needed for the next level
    std::vector<int32_t> rewardList;  // contents of the level's special offer: id, amount, id, amount
    int32_t costGem = 0;
    int32_t originalPrice = 0;
    int32_t showTime = 0;  // how long the offer lasts, in seconds
};
RECORD(RoleExpData, id, exp, rewardList, costGem, originalPrice, showTime)

// A VIP level; 0 is a player without VIP. Times are in seconds; a rate is the fraction by which a time is shortened.
struct VIPData {
    int32_t id = 0;
    int32_t exp = 0;         // VIP points needed for the next level
    int32_t apLimit = 0;     // stamina recovers by itself up to this limit
    int32_t storeField = 0;  // number of offers in the VIP shop
    bool autoHarvestSwitch = false;
    int32_t chestField = 0;     // number of slots for chapter chests
    int32_t apRecoverTime = 0;  // for one point of stamina
    float sleepTimeReduceRate = 0;
    float builtReduceTimeRate = 0;
    float chestReduceRate = 0;
    int32_t resourcesLimit = 0;  // raises the limits of gold and stone when the level is reached
    int32_t avatarFrame = 0;
    bool doubleSignin = false;
    int32_t remedyNum = 0;
    std::vector<int32_t> eggsReward;  // two gifts: map object, count
    std::vector<int32_t> reward;
};
RECORD(VIPData, id, exp, apLimit, storeField, autoHarvestSwitch, chestField, apRecoverTime, sleepTimeReduceRate,
       builtReduceTimeRate, chestReduceRate, resourcesLimit, avatarFrame, doubleSignin, remedyNum, eggsReward, reward)

// A picture of the player, and what unlocks it.
struct HeadIconData {
    int32_t id = 0;
    int32_t unlockType = 0;  // a UserInforModel::UnlockType
    int32_t unlockNumber = 0;
    int32_t needCount = 0;
    int32_t describe = 0;
    std::string imagePath;

    static constexpr int32_t thirdParty = 99;  // the unlockType of the pictures of outside accounts
    bool IsThirdParty() const { return unlockType == thirdParty; }
};
RECORD(HeadIconData, id, unlockType, unlockNumber, needCount, describe, imagePath)

// A frame around the player's picture, and what unlocks it.
struct HeadBoxData {
    int32_t id = 0;
    int32_t unlockType = 0;
    int32_t unlockNumber = 0;
    int32_t needCount = 0;
    int32_t describe = 0;
};
RECORD(HeadBoxData, id, unlockType, unlockNumber, needCount, describe)

// A step of the tutorial. The steps of a section stand together, their ids rising.
struct TutorialTableData {
    int32_t id = 0;
    int32_t skipIndex = 0;          // id of the step to resume with if the game ended at this one
    int32_t nextStepCount = 0;      // difference to the id of the next step
    int32_t previousStepCount = 0;  // difference to the id of the previous step
    int32_t section = 0;
    bool force = false;
    int32_t screenMask = 0;
    int32_t speakIndex = 0;
    int32_t title = 0;
    std::string Schedule;
    std::string icon;
};
RECORD(TutorialTableData, id, skipIndex, nextStepCount, previousStepCount, section, force, screenMask, speakIndex,
       title, Schedule, icon)
