#pragma once
#include "game/features/chapters/ChapterModel.h"
#include "game/map/MapRules.h"

// The rules of a chapter's map.
struct ChapterRules : MapRules {
    bool CountGemsIfAllowed(int32_t amount) const override { return ChapterModel::CountGemsIfAllowed(amount); }
};
