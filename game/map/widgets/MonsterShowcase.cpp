#include "game/map/widgets/MonsterShowcase.h"

#include "game/map/widgets/MonsterStage.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/PolygonImage.h"
#include "game/ui/SharedLooks.h"

COMPONENT(MonsterShowcase)

namespace {

// Speed in percent. The rate is a factor for the time that work takes: the lower, the faster.
int32_t SpeedPercent(float rate) { return rate > 0 ? int32_t(100 / rate) : 0; }

constexpr int32_t maxStaminaText = 23300008, healthText = 23300011, speedText = 23300014;

struct Figure {
    int32_t title;
    int32_t (*value)(const MonsterAttributesData&);
};
constexpr Figure figures[] = {
    {maxStaminaText, [](const MonsterAttributesData& of) { return of.ap; }},
    {Words::DragonPower, [](const MonsterAttributesData& of) { return of.dragonPower; }},
    {Words::Strength, [](const MonsterAttributesData& of) { return of.fightingValue; }},
    {Words::Attack, [](const MonsterAttributesData& of) { return of.bulletDamage; }},
    {healthText, [](const MonsterAttributesData& of) { return of.bloodVolume; }},
    {Words::Harvest, [](const MonsterAttributesData& of) { return SpeedPercent(of.collectRate); }},
    {Words::Build, [](const MonsterAttributesData& of) { return SpeedPercent(of.buildRate); }},
    {speedText, [](const MonsterAttributesData& of) { return int32_t(of.moveSpeed * 100); }},
};

}  // namespace

void MonsterShowcase::Created()
{
    for (size_t i = 0; i < std::min(figureTitles.size(), std::size(figures)); i++) {
        figureTitles[i]->SetText(figures[i].title);
    }
}

void MonsterShowcase::SetTitle(const std::string& name) { titleText->SetText(engine::RichText::Escape(name)); }

void MonsterShowcase::Show(int32_t kind, const std::string& name)
{
    static const MonsterAttributesData unknown;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(kind);
    const MonsterAttributesData* known = TableDataMgr::GetSingleMonsterAttributesData(kind);
    if (!row) return;
    const MonsterAttributesData& powers = known ? *known : unknown;

    SetTitle(name.empty() ? L10NMgr::GetText(row->name) : name);
    levelText->SetText(L10NMgr::Level(row->level));
    desText->SetText(row->describe);
    qualityImage->sprite = SharedLooks::GetMapobjectQualityIcon(row->rarity);
    qualityText->SetText(SharedLooks::RarityToString(row->rarity));
    qualityText->SetColor(SharedLooks::RarityToColor(row->rarity));
    typeText->SetText(SharedLooks::MonsterTypeString(MonsterType(powers.type)));
    typeImage->sprite = SharedLooks::MonsterTypeSprite(MonsterType(powers.type));
    for (size_t i = 0; i < std::min(figureValues.size(), std::size(figures)); i++) {
        figureValues[i]->SetText(engine::ToText(figures[i].value(powers)));
    }

    // The row lists the chart's corners clockwise, the chart the other way round.
    std::vector<float>& corners = diagram->edgeWeights->Weights();
    for (size_t i = 0; i < corners.size(); i++) {
        size_t entry = (corners.size() - i) % corners.size();
        corners[i] = entry < powers.diagram.size() ? float(powers.diagram[entry]) / 1000 : 0;
    }

    stage->Show(kind);
}
