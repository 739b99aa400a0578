#include "game/presentation/TipFlyMgr.h"

#include "game/core/ComponentPool.h"
#include "game/presentation/VFXMgr.h"
#include "game/ui/LayerDef.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(TipFlyMgr)

namespace {

struct Waiting {
    Ref<TipFly> icon;
    bool delayForSamePoint;
};

struct State {
    Ref<TipFlyMgr> instance;
    ComponentPool<TipFly> tipFlyPool{"TipFly"};
    std::vector<Waiting> tipList;  // icons added in this frame, which start in LateUpdate
};
PerGame<State> S;

// The camera that shows the map or a war, found by the layer of their effects.
const Camera* CameraOfEffects()
{
    int layer = engine::NodeLayers().Number(GameobjectLayerDef::MAP_EFFECT);
    for (const Camera* camera : Camera::All()) {
        if (!camera->target && camera->mask & engine::LayerBit(layer)) return camera;
    }
    return UIMgr::UICamera();
}

Vec2 OnCanvas(const Camera* camera, Vec3 place)
{
    return UIUtil::WorldToCanvasPosition(S().instance->tipFlyCanvas, camera, place);
}

}  // namespace

void TipFlyMgr::Created() { S().instance = this; }
TipFlyMgr* TipFlyMgr::Instance() { return S().instance.Get(); }

void TipFlyMgr::AddTipFly(const TipFlyMessage& message, Kind kind)
{
    TipFly* icon = S().tipFlyPool.GetInstanceActiveFalse();
    if (!icon) return;
    icon->node->SetParent(Instance()->tipFlyCanvas, Node::Keep::Local);
    icon->node->SetPosition({});
    icon->SetData(message, kind == Kind::Gem);
    VFXMgr::PlayTrailVFX(icon->node, SortingLayerDef::UI_EFFECT);
    S().tipList.push_back({icon, kind == Kind::Normal && message.time != 0});
}

void TipFlyMgr::LateUpdate()
{
    // Time stands still while the player waits for a connection, and icons in flight would lie over the notice.
    tipFlyCanvas->SetActive(!UIMgr::IsOpen(UIDef::AutoReconnectUI) && !UIMgr::IsOpen(UIDef::ReConnectUI));
    std::vector<Waiting> now = std::exchange(S().tipList, {});
    std::erase_if(now, [](const Waiting& one) { return !one.icon; });
    int followers = 0;
    for (size_t i = 0; i < now.size(); i++) {
        Vec3 apart = now[i].icon->Data().startPos - now[0].icon->Data().startPos;
        bool follows = i > 0 && now[i].delayForSamePoint && apart.Length() < 1;
        now[i].icon->MoveToTagert(follows ? delayTime * float(++followers) : 0);
    }
}

void TipFlyMgr::RecycleTipFly(TipFly* icon)
{
    VFXMgr::RemoveAllOn(icon->node);
    S().tipFlyPool.RecycleInstance(icon);
}

void TipFlyMgr::ClearAllTipFly()
{
    S().tipList.clear();
    for (TipFly* icon : S().tipFlyPool.GetOutPoolList()) icon->ClearAnimation();
}

float TipFlyMgr::GetMoveTime(const TipFlyMessage& message)
{
    return (EndOf(message) - StartOf(message)).Length() / Instance()->distance * Instance()->time;
}

Vec2 TipFlyMgr::StartOf(const TipFlyMessage& message)
{
    return OnCanvas(message.startFromMap ? CameraOfEffects() : UIMgr::UICamera(), message.startPos);
}

Vec2 TipFlyMgr::EndOf(const TipFlyMessage& message) { return OnCanvas(UIMgr::UICamera(), message.endPos); }
