#include "game/features/festivals/FestivalDeals.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/LockedObject.h"
#include "game/map/loot/SpecialBall.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/Unfinished.h"
#include "game/tables/MapObjectRows.h"

using Model = MajorFestivalsModel;
using Chapter = MajorFestivalsChapterModel;

namespace {

struct Deal {
    int32_t id = 0, x = 0, y = 0;   // the thing and its cell
    int32_t points = 0, price = 0;  // points for a light that is handed in; gems for a loot ball

    bool operator==(const Deal&) const = default;
};
RECORD(Deal, id, x, y, points, price)

// The deals without an answer, and the points and gems that the player had before them.
struct OpenDeals {
    int32_t user = 0, chapter = 0, points = 0, gems = 0;
    std::vector<Deal> deals;

    bool Has(const Deal& deal) const { return std::ranges::find(deals, deal) != deals.end(); }
};
RECORD(OpenDeals, user, chapter, points, gems, deals)
constexpr Unfinished<OpenDeals> unfinished("festival deals");

struct State : Owner {
    Request opening{ReloadIfLost::Yes};
};
PerGame<State> S;

struct Player {
    OpenDeals open;
    int32_t due = 0;  // number of requests that still wait for a reply
};
PerGame<Player, engine::Ends::WithPlayer> P;

void SaveOpenDeals()
{
    OpenDeals& open = P().open;
    open = {PlayerData::UserID(), Chapter::CurrentChapterIndex(), Model::AllPoints(), PlayerData::CurrentGem(),
            std::move(open.deals)};
    open.deals.empty() ? unfinished.Forget() : unfinished.Note(open);
}

// Stores a new deal. False when the answer to the same one is still due.
bool AddDeal(const Deal& deal)
{
    if (P().open.Has(deal)) return false;
    LandKeeper::Save();  // if the player leaves before the answer comes, ApplyToLand changes the stored land
    P().open.deals.push_back(deal);
    SaveOpenDeals();
    return true;
}

// Hides a light while its answer is due. Nothing can merge with it or take its cell meanwhile.
void SetShown(MapObject& light, bool isShown)
{
    light.SetReserved(!isShown);
    light.node->SetActive(isShown);
}

// Changes the land after a deal: the map in play, or the stored land when the player is elsewhere.
void ApplyToLand(const Deal& deal, bool hasCounted)
{
    if (!Chapter::IsInPlay()) {
        if (hasCounted) Chapter::ChangeKeptThing({deal.x, deal.y}, deal.id, deal.price > 0);
        return;
    }
    const MapGrid* cell = MapMgr::GetMapGridData(deal.x, deal.y);
    MapObject* thing = cell ? cell->entity.Get() : nullptr;
    if (!thing || thing->Id() != deal.id) return;
    if (deal.price) {
        if (!hasCounted) return thing->life.timer.Resume();
        LockedObject::Open(*thing);
        return thing->node->Get<SpecialBall>()->Unlocked();
    }
    SetShown(*thing, true);
    if (hasCounted) thing->tap.HandedIn(deal.points);
}

void EndDeal(const Deal& deal, bool hasCounted)
{
    ApplyToLand(deal, hasCounted);
    if (hasCounted) LandKeeper::Save();
    std::erase(P().open.deals, deal);
    SaveOpenDeals();
}

Deal Of(const MapObject& thing) { return {.id = thing.Id(), .x = thing.StaticPos().x, .y = thing.StaticPos().y}; }

}  // namespace

void FestivalDeals::HandIn(MapObject& light)
{
    if (!Model::IsActivityOpen()) return AnimMgr::PlayClickAnimation(light.EntityNode());
    Deal deal = Of(light);
    deal.points = light.tap.Row()->outputCount.back();
    if (!AddDeal(deal)) return;
    SetShown(light, false);
    P().due++;
    auto answered = [deal](Outcome outcome) {
        P().due--;
        if (outcome == Outcome::Lost) return;
        if (outcome == Outcome::Yes) Model::AddEventScore(deal.points);
        EndDeal(deal, outcome == Outcome::Yes);
    };
    Model::RequestAddMajorIntegral(*light.tap.Row(), answered);
}

void FestivalDeals::Open(MapObject& ball, int32_t price)
{
    Deal deal = Of(ball);
    deal.price = price;
    if (S().opening.IsUnderWay() || !AddDeal(deal)) return;
    ball.life.timer.Pause();  // the ball must not vanish while it is being paid for
    GameProto::Event_buy_special_offer_product_event event;
    event.set_id(uint32_t(ball.specialBallContent - 1));  // of the objects whose merge left the ball
    event.set_diamond_count(uint32_t(price));
    P().due++;
    auto answered = [deal](const GameProto::Large_festival_event_common_response&, Outcome outcome) {
        P().due--;
        MapSceneMgr::CloseFullSceneMask(&S());
        if (outcome == Outcome::Lost) return;
        if (outcome == Outcome::Yes) PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -deal.price);
        EndDeal(deal, outcome == Outcome::Yes);
    };
    MapSceneMgr::ShowFullSceneMask(&S());
    S().opening.Send(&S(), NetAPIDef::eCTS_EVENT_SPECIAL_OFFER_PRODUCT, &event, answered);
}

void FestivalDeals::Settle()
{
    if (P().due > 0) return;  // the festival's data may be older than the deals that still wait for an answer
    const OpenDeals open = unfinished.Noted().value_or(P().open);
    P().open = {};
    if (open.deals.empty()) return;
    bool isHere = open.user == PlayerData::UserID() && open.chapter == Chapter::CurrentChapterIndex();
    int32_t points = Model::AllPoints() - open.points, gems = open.gems - PlayerData::CurrentGem();
    for (const Deal& deal : isHere ? open.deals : std::vector<Deal>()) {
        bool hasCounted = deal.price ? gems >= deal.price : points >= deal.points;
        if (hasCounted) {
            points -= deal.points;
            gems -= deal.price;
        }
        ApplyToLand(deal, hasCounted);
    }
    LandKeeper::Save();
    unfinished.Forget();
}
