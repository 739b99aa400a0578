#include "game/features/handbook/ChainScoreItem.h"

#include "game/features/handbook/HandbookModel.h"
#include "game/ui/SharedLooks.h"

FIELDS(ChainScoreItem, engine::VeliskWrapContentItem, rarityIcon, rarityText, scoreText)

void ChainScoreItem::SetData(const ChainScoreData& data)
{
    rarityIcon->sprite = SharedLooks::GetMapobjectQualityIcon(data.rarity);
    rarityText->SetText(SharedLooks::RarityToString(data.rarity));
    scoreText->SetText(Format("+{0}", data.score));
}
