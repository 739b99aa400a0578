#include "game/features/squads/HurtInformationItem.h"

#include "game/core/SharedTexts.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"

COMPONENT(HurtInformationItem)

void HurtInformationItem::Created()
{
    iconClick->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void HurtInformationItem::Show(const HurtInformationModel::Entry& entry, int64_t most)
{
    id = entry.id;
    selfImage->sprite = SharedLooks::GetMonsterAvatar(id);
    commonItemFrame->RefreshUI(id, {.monsterAvatar = true, .playAnimation = true});
    if (const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id)) {
        monsterLevelText->SetText(std::to_string(row->level));
    }
    const MonsterAttributesData* skills = TableDataMgr::GetSingleMonsterAttributesData(id);
    auto type = MonsterType(skills ? skills->type : 0);
    typeText->SetText(SharedLooks::MonsterTypeString(type));
    typeImage->sprite = SharedLooks::MonsterTypeSprite(type);

    Tweens::Kill(this);
    auto show = [this, whole = double(std::max<int64_t>(most, 1))](float hurt) {
        damageBar->SetValueWithOutAnimation(float(hurt / whole));
        hurtValueText->SetText(SharedTexts::IntToString(std::floor(hurt)));
    };
    show(0);
    Tweens::Value(this, [] { return 0.f; }, show, float(entry.hurtValue), 1).Delay(1);
}

void HurtInformationItem::ShowSide(const std::vector<HurtInformationModel::Entry>& entries, const Rows& rows,
                                   Label* sum)
{
    int64_t all = 0;
    for (size_t i = 0; i < rows.size(); i++) {
        rows[i]->node->SetActive(i < entries.size());
        if (i >= entries.size()) continue;
        rows[i]->Show(entries[i], HurtInformationModel::MaxValue());
        all += entries[i].hurtValue;
    }
    sum->SetText(SharedTexts::IntToString(float(all)));
}
