#include "game/map/MapMgr.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/scene/Fields.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"

FIELDS(MapMgr, Component)

namespace {

struct State : engine::Owner {
    bool ignoreHighArea = false;
    engine::Event<> costDiamondTotalChange;
    Request totalRequest;
};
engine::PerGame<State> S;

struct Player {
    int32_t costDiamondTotal = 0;
};
engine::PerGame<Player, engine::Ends::WithPlayer> P;
}  // namespace

void MapMgr::Created()
{
    PlayerData::Event_DiamondChange().Add(this, &MapMgr::DiamondChange);
    Event_MapInitialzeLoadFinish().Add(this, &TrophyBallMgr::InitTrophyBalls);
    Event_MapInitialzeLoadFinish().Add(this, &BatterballMgr::GenerateBatterBalls);
    Event_MapInitialzeLoadFinish().Add(this, &LeafMgr::MapMgrInitializeLoadFinishHandler);
    for (auto* change : {&Event_AddMonsterWhenGameProgress(), &Event_RemoveMonsterWhenGameProgress()}) {
        change->Add(this, [](MapObject*) { DelayTriggerControlMonsterLimit(); });
    }
}

void MapMgr::Update()
{
    ControlMonsterLimit();
    MonsterRelatedUpdate();
    UpdateMapObjects();
}

void MapMgr::OpenBaseCamp()
{
    ClearMap();  // by the rules of its own mode
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    ChapterModel::SetCurrentChapterIndex(GlobalVariable::BASE_CAMP);
    LoadMapInitialzeData(Island());
}

// ---- time on the map

void MapMgr::AllEntityTimerPause()
{
    Debug::Log("暂停所有物体的计时器");
    for (const auto* lists : {&EntityMapObjectDic(), &NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : objects) object->MapObejctTimeout(true);
        }
    }
    LeafMgr::Pause();
}

void MapMgr::AllEntityTimerRecovery()
{
    Debug::Log("开始进行所有物体的计时器");
    for (const auto* lists : {&EntityMapObjectDic(), &NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : objects) object->MapObejctTimeRecovery(true);
        }
    }
    LeafMgr::Resume();
}

// ---- spent gems

int32_t MapMgr::CostDiamondTotal() { return P().costDiamondTotal; }

void MapMgr::SetCostDiamondTotal(int32_t total)
{
    P().costDiamondTotal = total;
    S().costDiamondTotalChange.Raise();
}

engine::Event<>& MapMgr::Event_CostDiamondTotal() { return S().costDiamondTotalChange; }

void MapMgr::SetIgnoreHighArea(bool on) { S().ignoreHighArea = on; }

void MapMgr::RequestCostDiamondTotal(std::function<void()> answered)
{
    auto read = [answered](const GameProto::Response_cost_diamond_total& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) SetCostDiamondTotal(int32_t(reply.total()));
        if (answered) answered();
    };
    S().totalRequest.Forget();  // whoever asks last is told
    S().totalRequest.Send<GameProto::Response_cost_diamond_total>(&S(), NetAPIDef::eCTS_GAMESER_COST_DIAMOND_TOTAL,
                                                                  nullptr, read);
}

void MapMgr::DiamondChange(int32_t change)
{
    if (change < 0 && !S().ignoreHighArea && OnIsland()) {
        SetCostDiamondTotal(CostDiamondTotal() - change);
    }
}
