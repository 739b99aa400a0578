#include "game/map/MapMgr.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/scene/Fields.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/SoundMgr.h"
#include "game/storage/LocalCache.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MapMgr, Component)

namespace {

struct State : engine::Owner {
    int32_t costDiamondTotal = 0;
    bool ignoreHighArea = false;
    engine::Event<> costDiamondTotalChange;
    Request totalRequest;
};
engine::PerGame<State> S;

}  // namespace

void MapMgr::Created()
{
    UIMgr::Event_UIShow().Add(this, &MapMgr::EventUIShow);
    UIMgr::Event_UIHide().Add(this, &MapMgr::EventUIHide);
    PlayerData::Event_DiamondChange().Add(this, &MapMgr::DiamondChange);
    Event_MapInitialzeLoadFinish().Add(this, &TrophyBallMgr::InitTrophyBalls);
}

void MapMgr::Update()
{
    // pending: MapMgr::ControlMonsterLimit()
    MonsterRelatedUpdate();
    UpdateMapObjects();
    LocalCache::Update();
}

// ---- which map there is

void MapMgr::EventUIShow(UIBase* panel)
{
    // pending: ChapterModel::CurrentChapterIndex()
    if (panel->Name() != UIDef::MainUI) return;
    OpenBaseCamp();
    SoundMgr::PlayLoginAndBaseCampBGM();
    RequestCostDiamondTotal();
}

void MapMgr::EventUIHide(UIBase* panel)
{
    if (panel->Name() != UIDef::MainUI) return;
    BaseCampLocaCacheChange();
    ClearMap();
}

void MapMgr::OpenBaseCamp()
{
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    LoadMapInitialzeData(Island());
}

// ---- spent gems

int32_t MapMgr::CostDiamondTotal() { return S().costDiamondTotal; }

void MapMgr::SetCostDiamondTotal(int32_t total)
{
    S().costDiamondTotal = total;
    S().costDiamondTotalChange.Raise();
}

engine::Event<>& MapMgr::Event_CostDiamondTotal() { return S().costDiamondTotalChange; }

void MapMgr::SetIgnoreHighArea(bool on) { S().ignoreHighArea = on; }

void MapMgr::RequestCostDiamondTotal(std::function<void()> answered)
{
    auto read = [answered](const GameProto::Response_cost_diamond_total& reply, bool isSucceed) {
        if (isSucceed) SetCostDiamondTotal(int32_t(reply.total()));
        if (answered) answered();
    };
    S().totalRequest.Send<GameProto::Response_cost_diamond_total>(&S(), NetAPIDef::eCTS_GAMESER_COST_DIAMOND_TOTAL,
                                                                  nullptr, read);
}

void MapMgr::DiamondChange(int32_t change)
{
    if (change < 0 && !S().ignoreHighArea && GlobalVariable::GameState() == GameState::MainSceneMode) {
        SetCostDiamondTotal(CostDiamondTotal() - change);
    }
}
