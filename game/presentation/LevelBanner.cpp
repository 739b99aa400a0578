#include "game/presentation/LevelBanner.h"

#include "game/core/PlayerData.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/presentation/SoundMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(LevelBanner, Component, levelText, newsText, star)

namespace {

constexpr int32_t reached = 30300131, newDragon = 30300135;
constexpr std::pair<int32_t, int32_t> news[] = {{5, 30300132}, {6, 30300133}, {10, 30300134}};  // by level
constexpr float above = 200, place = -178, seconds = 3;

}  // namespace

void LevelBanner::Created()
{
    PlayerData::Event_LevelChanged().Add(this, [this](int32_t level) {
        auto found = std::find_if(std::begin(news), std::end(news), [level](auto& one) { return one.first == level; });
        Show(Format(L10NMgr::GetText(reached), level), found == std::end(news) ? "" : L10NMgr::GetText(found->second),
             "icon_exp");
    });
    MapMgr::Event_AddMonsterWhenGameProgress().Add(this, [this](MapObject* dragon) {
        bool isKnown = HandbookModel::GetHandbookStatus(dragon->Id()) != HandbookStatus::UnlockButNoClick;
        if (isKnown || MapMgr::GetMapObjectEntityCountByID(dragon->Id()) > 1) return;
        Show(L10NMgr::GetText(dragon->BasicData().name), L10NMgr::GetText(newDragon), engine::ToText(dragon->Id()));
    });
}

void LevelBanner::Show(const std::string& title, const std::string& more, const std::string& picture)
{
    levelText->SetText(title);
    newsText->SetText(more);
    star->sprite = UISpriteAtlasMgr::LoadSprite(picture);
    SoundMgr::PlaySuccess();
    coming.Kill();
    node->SetActive(true);
    node->area->SetAnchored({0, above});
    Sequence way;
    way.Append(Tweens::To(node, Anchored.y, place, 0.4f).Ease(Ease::OutBack));
    way.Wait(seconds).Append(Tweens::To(node, Anchored.y, above, 0.3f).Ease(Ease::InQuad));
    coming = way.OnComplete(this, [this] { node->SetActive(false); });
}
