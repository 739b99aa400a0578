// The part of ChapterModel that knows the prizes of a won run: what they are, and what the player can buy in addition.
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/MapObjectRows.h"

// ---- a stage of a challenge

// LevelData::challengeReward holds the prize of each stage, followed by the price for which it is doubled.
static int32_t ChallengeRewardPart(size_t part)
{
    auto stage = size_t(ChapterModel::CurrentChapterInfo()->str_count);
    return ChapterModel::CurrentLevelData()->challengeReward.at(2 * stage + part);
}

int32_t ChapterModel::StagePrize() { return ChallengeRewardPart(0); }
int32_t ChapterModel::DoublePrice() { return ChallengeRewardPart(1); }
bool ChapterModel::DoubleStagePrize() { return Choose(StagePrize(), DoublePrice()); }

// ---- the cards of a chapter

// ConstValue id for the price of the first card that is bought; the next three prices follow it.
constexpr int32_t CONST_VALUE_INDEX = 1006;
// On each device, the first card that is bought after a win is better than usual this many times.
constexpr int32_t HIGH_PROBABILITY = 10;

int32_t ChapterModel::CardPrice()
{
    return ConstValueMgr::Constant(CONST_VALUE_INDEX + std::min(Chosen().boughtCards, PAID_CARDS - 1));
}

// Each card that the player buys is better than the one before, but a player gets only a few of the rarest objects a
// day.
const MapObjectData* ChapterModel::GetLotteryData(bool isFree, bool picked)
{
    const LevelData& chapter = *CurrentLevelData();
    if (isFree) return (picked ? chapter.freeReward1 : chapter.freeReward2).GetOutputResult();
    if (!picked) return chapter.payReward5.GetOutputResult();
    const OutputData* const rewards[] = {&chapter.payReward1, &chapter.payReward2, &chapter.payReward3,
                                         &chapter.payReward4};
    int32_t bought = Chosen().boughtCards;
    const OutputData* from = rewards[std::min(bought, PAID_CARDS - 1)];
    int32_t firstCards = PlayerProfile::LoadChapterGetDiamondBuyRewaredCount();
    if (bought == 0 && firstCards < HIGH_PROBABILITY) {
        PlayerProfile::SaveChapterGetDiamondBuyRewaredCount(firstCards + 1);
        from = &chapter.payReward3;
    }
    constexpr int32_t rarest = 4;
    constexpr int32_t maxRedraws = 100;  // in case the loot table has only the rarest objects
    const MapObjectData* drawn = from->GetOutputResult();
    for (int32_t redraws = 0; redraws < maxRedraws; redraws++) {
        bool isOneTooMany = drawn && drawn->rarity == rarest && !PlayerProfile::CanGetEicpRewards();
        if (!isOneTooMany) break;
        drawn = from->GetOutputResult();
    }
    // CanGetEicpRewards reads this count. A card that the player cannot pay for stays face down.
    const bool canPay = PlayerData::CurrentGem() >= CardPrice();
    if (canPay && drawn && drawn->rarity == rarest) PlayerProfile::AddChapterGetDiamondBuyRawaredCount();
    return drawn;
}
