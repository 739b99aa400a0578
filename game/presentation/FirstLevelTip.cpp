#include "game/presentation/FirstLevelTip.h"

#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"

FIELDS(FirstLevelTip, Component, des)

void FirstLevelTip::ShowMapTip(const std::string& content, Vec3 position, const Look& look,
                               std::function<void()> callback)
{
    Show(From::Map, content, position, look, std::move(callback));
}

void FirstLevelTip::ShowUITip(const std::string& content, Vec3 position, const Look& look,
                              std::function<void()> callback)
{
    Show(From::UI, content, position, look, std::move(callback));
}

void FirstLevelTip::Show(From from, const std::string& content, Vec3 position, const Look& look,
                         std::function<void()> callback)
{
    bool fromMap = from == From::Map;
    des->SetText(content);
    des->size = float(look.size);
    // The style "map" has a thin outline for small letters, so it also suits tips on panels.
    des->style = !look.outline ? "plain" : fromMap ? "gain" : "map";
    des->SetColor(look.color);
    whenOver = std::move(callback);
    node->SetParent(fromMap ? CommonObjectMgr::FirstLevel_Higher() : CommonObjectMgr::FirstLevel_ScreenSpace(),
                    Node::Keep::Local);
    node->SetLast();
    des->node->SetWorldPosition(position);
    tweenAnimation = AnimMgr::FirstLevelTipAnimation(des, fromMap, [this] { CallBack_AnimationOver(); });
}

void FirstLevelTip::CallBack_AnimationOver()
{
    auto callback = std::exchange(whenOver, {});
    CommonObjectMgr::FirstLevelTipPool().RecycleInstance(this);
    if (callback) callback();
}

void FirstLevelTip::ClearAnimation()
{
    tweenAnimation.Kill();
    whenOver = {};
    CommonObjectMgr::FirstLevelTipPool().RecycleInstance(this);
}
