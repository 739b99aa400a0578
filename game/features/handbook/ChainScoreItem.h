#pragma once
#include "engine/Names.h"

struct ChainScoreData;

// A row that tells how much score a card of one rarity gives.
class ChainScoreItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const ChainScoreData& data);

    Image* rarityIcon = nullptr;
    Label* scoreText = nullptr;
};
