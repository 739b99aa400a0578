#include "game/features/boss-war/WorldWarMgr.h"

#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "game/audio/SoundMgr.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(WorldWarMgr)

namespace {
struct State {
    Ref<WorldWarMgr> instance;
};
PerGame<State> S;
}  // namespace

void WorldWarMgr::Created()
{
    constexpr float higherOnTablets = 139;
    S().instance = this;
    nearest = warCamera->size;
    std::string model = engine::text::Lower(engine::text::Trim(engine::Device::Get().model));
    if (model.starts_with("ipad")) Anchored.y.set(*bossUIBGDown, higherOnTablets);
}

// Fits the view to the window. All fighters must be in sight, so the camera shows more of the field in a narrow window.
// The field's picture is as wide as a phone's screen; in a wider window it is stretched.
void WorldWarMgr::LateUpdate()
{
    if (!warCamera->node->IsActive()) return;
    constexpr float fightersWidth = 14.7f, pictureWidth = 24;
    const engine::Vec2 screen = warCamera->PixelSize();
    warCamera->size = std::max(nearest, fightersWidth / 2 * screen.y / screen.x);
    const float farther = warCamera->size / nearest, wider = warCamera->Visible().width / pictureWidth;
    const float usual = bossUIBG->node->Scale().z;  // z keeps the scale that the canvas began with
    bossUIBG->node->SetScale({usual * std::max(farther, wider), usual * farther, usual});
}

void WorldWarMgr::InitLeagueBoss() { S().instance->SwitchToWarUI(UIDef::LeagueUI, UIDef::LeagueBossUI); }

void WorldWarMgr::InitPlunderChallenge() { S().instance->SwitchToWarUI(UIDef::PlunderUI, UIDef::PlunderBattleUI); }

void WorldWarMgr::SwitchToWarUI(std::string_view window, std::string_view warPanel)
{
    UIMgr::HideUI(window);
    hideUIString = window;
    panel = warPanel;
    Tweens::Kill(bossUIBG);
    Show(true);
    UIMgr::SetActive(UIDef::MainUI, false, true);
    UIMgr::ShowUI(panel);
    SoundMgr::PlayLeaguebossBGM();
}

bool WorldWarMgr::IsOpen() { return S().instance && !S().instance->panel.empty(); }

// Returns to the island, over which the battlefield fades out.
void WorldWarMgr::Recovery()
{
    WorldWarMgr* view = S().instance.Get();
    if (!view || view->panel.empty()) return;
    if (UIMgr::IsOpen(view->panel)) UIMgr::HideUI(view->panel);
    view->panel = {};
    Tweens::To(view->bossUIBG, Alpha, 0, 1).OnComplete(view, [view] { view->Show(false); });
    UIMgr::SetActive(UIDef::MainUI, true, true);  // calls OnSetActiveTrue, not OnShow
    SoundMgr::PlayLoginAndBaseCampBGM();
    UIMgr::ShowUI(view->hideUIString);
    Event_Recovered().Raise();
}

void WorldWarMgr::AbnormalDisconnectionInit()
{
    LeagueWarModel::AbnormalDisconnectionInit();
    WorldWarMgr* view = S().instance.Get();
    if (!view) return;
    view->panel = {};
    view->Show(false);
}

void WorldWarMgr::Show(bool on)
{
    warCamera->node->SetActive(on);
    bossUIBG->node->SetActive(on);
    bossUIBG->alpha = on ? 1 : 0;
    SoundMgr::HideWork(on);
}
