#include "game/presentation/FirstLevelTip.h"

#include "game/map/input/CameraGestureMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"

COMPONENT(FirstLevelTip)

namespace {

constexpr float mapUnit = 0.01f;  // of the map's canvas

// Where words begin to rise over a place on the map. Near the edge of the view, they begin beside the place, because
// they would end behind the buttons there. `size` is that of the words, in units of the map's canvas.
Vec3 PlaceBesideButtons(Vec3 place, Vec2 size)
{
    constexpr float rise = 80 * mapUnit;
    // How far the buttons reach into the screen, in canvas units. Those at the lower edge are the largest.
    constexpr Vec2 buttons{140, 80};
    constexpr float lowerButtons = 135;
    const CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    const Vec2 view{camera.CameraOrthoHalfWidth(), camera.CameraOrthoHalfHeight()};
    const Vec2 way = (place - camera.CameraPosition()).XY();
    if (std::abs(way.x) > view.x || std::abs(way.y) > view.y) return place;  // out of sight
    const Vec2 room = view - buttons * camera.CanvasUnit() - size * (mapUnit / 2);
    const float x = std::max(room.x, 0.f), lowest = (lowerButtons - buttons.y) * camera.CanvasUnit() - room.y;
    const Vec2 nearest{engine::Clamp(way.x, -x, x), engine::Clamp(way.y, lowest, room.y - rise)};
    return place + Vec3(nearest - way);
}

// Further taps repeat the same words, also on neighbours, and they would lie over each other. Gains may rise together,
// and so may prices, which begin with a tag.
void ClearLastWords(const FirstLevelTip& now)
{
    if (now.des->Text().starts_with('+') || now.des->Text().starts_with('<')) return;
    const float width = now.des->PreferredSize().x * mapUnit;
    for (FirstLevelTip* last : CommonObjectMgr::FirstLevelTipPool().GetOutPoolList()) {
        const Vec3 way = last->des->node->WorldPosition() - now.des->node->WorldPosition();
        // A loot ball says on the screen's canvas that it keeps some things, and on the map's that it keeps all.
        const bool isClose =
            last->node->Parent() != now.node->Parent() || (std::abs(way.x) < width && std::abs(way.y) < 1);
        if (last != &now && last->des->Text() == now.des->Text() && isClose) last->ClearAnimation();
    }
}

}  // namespace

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
    if (fromMap) position = PlaceBesideButtons(position, des->PreferredSize());
    des->node->SetWorldPosition(position);
    ClearLastWords(*this);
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
