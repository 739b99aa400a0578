#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/alliance/LeagueUICtrl.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/rankings/LeaderboardUI.h"
#include "game/map/MapMgr.h"
#include "game/map/unlock/AreaOffer.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetMgr.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Follows links from outside the game, which open a panel or an activity.
class DeepLinks : public Component {
public:
    void Created() override;
};
COMPONENT(DeepLinks)

namespace {

struct State {
    std::string pendingActivity;
};
PerGame<State> S;

struct Link {
    std::string_view panel;
    int32_t fromLevel = 0;
};

// The panels that a link may open, and the player level that the link needs. Anybody can write a link, so it only opens
// panels that players reach themselves and that need no further data.
constexpr Link links[] = {
    {UIDef::MainUI},       {UIDef::SettingUI},         {UIDef::VIPUI},
    {UIDef::HandbookUI},   {UIDef::MonsterHandbookUI}, {UIDef::TaskUI},
    {UIDef::UserInforUI},  {UIDef::AllActivityUI},     {UIDef::FAQUI},
    {UIDef::SendMailUI},   {UIDef::ShopUI, 2},         {UIDef::ChapterSelectUI, 5},
    {UIDef::MailUI, 6},    {UIDef::LeaderboardUI, 6},  {UIDef::PlunderUI, 10},
    {UIDef::LeagueUI, 10},
};

// Offers to open a locked area if the player's dragons are strong enough for it.
void OfferAreaUnlock(int32_t id)
{
    const MapUnlockData* area = TableDataMgr::GetSingleMapUnlockData(id);
    const bool isLocked = MapMgr::IsUnlockHighEndArea(id);
    if (!area || !area->IsHighEnd() || !isLocked) {
        return Debug::LogFormat("The high-end area {0} is not locked", id);
    }
    if (MapMgr::BiologicalPower() < area->count) return;
    AreaOffer::Open(*area);
}

// Opens a panel by its name. A number after a comma chooses a page of it, or an area: "ShopUI,4".
void GotoUI(const std::string& text)
{
    if (ZendraNativeCallGame::AreLinksBlocked() || !OnIsland() || WorldWarMgr::IsOpen() || !NetMgr::IsOnline()) return;
    std::vector<std::string> parts = engine::text::Split(text, ',');
    int32_t number = parts.size() > 1 ? engine::text::ToInt(parts[1]).value_or(0) : 0;
    if (parts[0] == UIDef::AdvancedAreaUnlockTipUI) return OfferAreaUnlock(number);
    const Link* link = std::ranges::find(links, std::string_view(parts[0]), &Link::panel);
    if (link == std::end(links)) return Debug::LogWarningFormat("No link leads to {0}", parts[0]);
    if (PlayerData::Level() < link->fromLevel) return;
    if (link->panel == UIDef::MainUI) return UIMgr::BackwardToUI(UIDef::MainUI);
    if (link->panel == UIDef::ChapterSelectUI) UIMgr::HideUI(UIDef::MainUI);
    if (link->panel == UIDef::PlunderUI) PlunderUIModel::SetUiState(PlunderUIEnum::PlunderMainUI);
    if (link->panel == UIDef::ShopUI) return ShopWindow::Open(ShopTag(number));
    UIBase* panel = UIMgr::ShowUI(link->panel);
    if (auto* board = dynamic_cast<LeaderboardUI*>(panel)) board->ShowRank(GameProto::RANK_TYPE(number));
    if (auto* league = dynamic_cast<LeagueUICtrl*>(panel)) league->ShowPanel(LeagueUICtrl::JoinedLabel(number));
}

// Opens an activity. A link that has just started the game waits until the list of activities has arrived.
void GotoActivity(const std::string& id)
{
    constexpr int32_t fromLevel = 6;
    if (ZendraNativeCallGame::AreLinksBlocked()) return;
    if (ActivityTaskUIModel::UntimedActivityData().empty()) {
        S().pendingActivity = id;
    } else if (OnIsland() && !WorldWarMgr::IsOpen() && NetMgr::IsOnline() && PlayerData::Level() >= fromLevel) {
        AllActivityUICtrl::OpenActivity(engine::text::ToInt(id).value_or(0));
    }
}

}  // namespace

void DeepLinks::Created()
{
    ZendraNativeCallGame::On("GotoUI").Add(this, GotoUI);
    ZendraNativeCallGame::On("GotoActivity").Add(this, GotoActivity);
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(this, [] {
        if (OnIsland() && !S().pendingActivity.empty()) GotoActivity(std::exchange(S().pendingActivity, {}));
    });
}
