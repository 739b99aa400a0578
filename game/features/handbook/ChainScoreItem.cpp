#include "game/features/handbook/ChainScoreItem.h"

#include "game/features/handbook/HandbookModel.h"
#include "game/ui/SharedLooks.h"

FIELDS(ChainScoreItem, engine::VeliskWrapContentItem, rarityIcon, scoreText)

void ChainScoreItem::SetData(const ChainScoreData& data)
{
    rarityIcon->sprite = SharedLooks::GetMapobjectQualityIcon(data.rarity);
    scoreText->SetText(Format("+{0}", data.score));
}
