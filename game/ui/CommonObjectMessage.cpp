#include "game/ui/CommonObjectMessage.h"

#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

CommonObjectMessage::CommonObjectMessage(int32_t id) : id(id)
{
    auto take = [this](int32_t nameText, int32_t describeText, int32_t quality) {
        name = L10NMgr::GetText(nameText);
        describe = L10NMgr::GetText(describeText);
        rarity = quality;
    };
    if (const VariableData* currency = TableDataMgr::GetSingleVariableData(id)) {
        take(currency->name, currency->describe, currency->quality);
    } else if (const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(id)) {
        take(object->name, object->describe, object->rarity);
    }
}
