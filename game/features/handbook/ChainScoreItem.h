#pragma once
#include "engine/Names.h"

struct ChainScoreData;

// Tells what cards of a rarity are worth.
class ChainScoreItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const ChainScoreData& data);

    Image* rarityIcon = nullptr;
    Label *rarityText = nullptr, *scoreText = nullptr;
};
