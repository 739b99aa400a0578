#include "game/screen/LevelBanner.h"

#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(LevelBanner, Component, levelText, newsText, star)

namespace {

constexpr int32_t levelReachedText = 30300131, newDragonText = 30300135;
constexpr int32_t adventuresText = 30300132, dragonsAndEventsText = 30300133;
constexpr int32_t alliancesAndRaidsText = 30300134, evolutionText = 30300136;
// Levels at which something new opens, each with a text that says what.
constexpr std::pair<int32_t, int32_t> news[] = {
    {5, adventuresText}, {6, dragonsAndEventsText}, {10, alliancesAndRaidsText}, {15, evolutionText}};

constexpr float above = 200, place = -178;             // the banner's y position above the screen, and on the screen
constexpr float comes = 0.4f, stays = 3, goes = 0.3f;  // seconds

}  // namespace

void LevelBanner::Created()
{
    PlayerData::Event_LevelChanged().Add(this, [this](int32_t level) {
        auto found = std::find_if(std::begin(news), std::end(news), [level](auto& one) { return one.first == level; });
        Tell({Format(L10NMgr::GetText(levelReachedText), level),
              found == std::end(news) ? "" : L10NMgr::GetText(found->second), "icon_exp"});
    });
    MapMgr::Event_AddMonsterWhenGameProgress().Add(this, [this](MapObject* dragon) {
        bool isKnown = HandbookModel::GetHandbookStatus(dragon->Id()) != HandbookStatus::UnlockButNoClick;
        if (isKnown || MapMgr::GetMapObjectEntityCountByID(dragon->Id()) > 1) return;
        Tell({L10NMgr::GetText(dragon->BasicData().name), L10NMgr::GetText(newDragonText),
              engine::ToText(dragon->Id())});
    });
}

void LevelBanner::Tell(News news)
{
    news.player = PlayerData::UserID();
    waiting.push_back(std::move(news));
    if (!telling.Running()) telling = Owner::Run(ComeDown());  // Component::Run does nothing on a hidden node
}

Routine LevelBanner::ComeDown()
{
    while (!waiting.empty()) {
        co_await Until(UIMgr::IsMapInSight);
        News news = std::move(waiting.front());
        waiting.erase(waiting.begin());
        if (news.player != PlayerData::UserID()) continue;
        levelText->SetText(news.title);
        newsText->SetText(news.more);
        star->sprite = UISpriteAtlasMgr::LoadSprite(news.picture);
        SoundMgr::PlaySuccess();
        node->SetActive(true);
        node->area->SetAnchored({0, above});
        Tweens::To(node, Anchored.y, place, comes).Ease(Ease::OutBack);
        auto isOver = [end = Time::GameTime() + double(comes + stays)] {
            return Time::GameTime() >= end || !UIMgr::IsMapInSight();
        };
        co_await Until(isOver);
        Tweens::To(node, Anchored.y, above, goes).Ease(Ease::InQuad);
        co_await Seconds(goes);
        node->SetActive(false);
    }
}
