#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct ChainRewardData;
struct Item;

enum class HandBookRewardItemStatus { Available, NoAvailable, AllReceived };

// A row of handbook rewards, which are offered one after the other.
class HandBookRewardData {
public:
    static constexpr int32_t STAGE_1_MAX_LEVEL = 5, STAGE_2_MAX_LEVEL = 10;

    const ChainRewardData& Data() const;  // the reward on offer; after all have been received, the last one
    HandBookRewardItemStatus Status() const;
    bool CanRecieve() const { return Status() == HandBookRewardItemStatus::Available; }
    bool CheckAllRecieve() const { return unRecievedList.empty(); }
    float FillAmount() const;  // the progress; above 1 when the player has more than is needed
    std::string Text() const;
    std::string Des() const;
    std::vector<Item> RewardList() const;  // map objects
    // The highest level in this chain, at most `stage`, whose dragon has an open card in the handbook.
    int32_t CurrentLevel(int32_t stage) const;

    void RecieveReward();

    std::vector<const ChainRewardData*> recievedList, unRecievedList;  // never both empty
    // Sorts rows of equal status.
    int32_t SoreIndex = 0;
    std::function<void()> Event_RewardRecieve;  // the player has closed the panel that shows the reward

private:
    struct Progress {
        int32_t reached, needed;
    };
    Progress GetProgress() const;
};
