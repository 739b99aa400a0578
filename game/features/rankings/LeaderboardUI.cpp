#include "game/features/rankings/LeaderboardUI.h"

#include <network.pb.h>

#include "game/features/alliance/LeagueModel.h"
#include "game/features/players/PlayerMsgUI.h"
#include "game/features/rankings/LeaderboardItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

FIELDS(LeaderboardUI, UIBase, handbookBtn, taskBtn, monsterBtn, levelBtn, handbookText, taskText, monsterText,
       levelText, scrollComponent, selfInfoItem, refreshText, refreshTrans, buttonPanel)

namespace {

// Distances in world units: from an avatar to the bubble beside it, and from the pinned row to the rows that it may
// cover.
constexpr float besideTheAvatar = 0.15f, nearPinnedRow = 1.5f;

}  // namespace

const LeaderboardUI::Tab LeaderboardUI::tabs[] = {
    {RANK_TYPE_SIGN, &LeaderboardUI::handbookBtn, &LeaderboardUI::handbookText},
    {RANK_TYPE_TASK, &LeaderboardUI::taskBtn, &LeaderboardUI::taskText},
    {RANK_TYPE_MONSTER, &LeaderboardUI::monsterBtn, &LeaderboardUI::monsterText},
    {RANK_TYPE_LEVEL, &LeaderboardUI::levelBtn, &LeaderboardUI::levelText},
};

void LeaderboardUI::OnCreate()
{
    selectType = RANK_TYPE_SIGN;
    for (const Tab& tab : tabs) {
        (this->*tab.button)->click.Add(this, [this, type = tab.type] { ShowRank(type); });
    }
    scrollComponent->Event_OnBeginDrag.Add(this, &LeaderboardUI::CloseButtonPanel);
    scrollComponent->Event_OnCreateWrapContentItem.Add(this, [this](Node* node) {
        auto* row = node->Get<LeaderboardItem>();
        row->Event_ShowButtonPanel.Add(this, &LeaderboardUI::ShowButtonPanel);
        row->Event_CloseButtonPanel.Add(this, &LeaderboardUI::CloseButtonPanel);
        row->Even_ShowAllianceInfo.Add(this, &LeaderboardUI::ShowAllianceInfo);
    });
    scrollComponent->Rows<LeaderboardItem>([this](LeaderboardItem& row, int32_t index) { RefreshRow(row, index); });
    selfInfoItem->node->SetActive(false);
    AnimMgr::PlayRefreshIconAnimation(refreshTrans);
}

void LeaderboardUI::OnShow()
{
    UIBase::OnShow();
    ShowList();
}

void LeaderboardUI::OnHide()
{
    UIBase::OnHide();
    CloseButtonPanel();
}

void LeaderboardUI::Update() { refreshText->SetText(LeaderboardModel::GetCountDownTime()); }

void LeaderboardUI::ShowRank(RANK_TYPE rankType)
{
    auto chosen = std::ranges::find(tabs, rankType, &Tab::type);
    if (chosen == std::end(tabs)) return;
    selectType = rankType;
    for (const Tab& tab : tabs) {
        bool isChosen = tab.type == rankType;
        (this->*tab.button)->node->GetWithin<Image>()->sprite =
            UISpriteAtlasMgr::LoadSprite(isChosen ? "rank_choose" : "rank_unchoose");
        Label& label = *(this->*tab.label);
        label.style = isChosen ? "tab" : "tab_off";
        label.SetColor(isChosen ? Color::Hex(0x7D5526) : engine::TextStyle::Named(label.style).color);
    }
    CloseButtonPanel();
    ShowList();
}

void LeaderboardUI::ShowList()
{
    bool isThere = LeaderboardModel::InitFinish(selectType);
    LeaderboardModel::Entry mine = LeaderboardModel::MyRankData(selectType);
    constexpr int32_t onItsWay = 30200016;
    if (!isThere) AnimMgr::PlayThirdLevelTip(onItsWay);
    if (isThere) selfInfoItem->SetData(mine);
    selfInfoItem->node->SetActive(isThere && mine->info->has_player_data());
    // The list needs room at its end, or the pinned row would hide its last row. When the player's own row is among the
    // last four, the pinned row is hidden at the end of the list, and no room is needed.
    const auto& list = LeaderboardModel::RankDic(selectType);
    auto mineFromEnd = list.end() - std::ranges::find_if(list, [](const auto& one) { return one->IsMine(); });
    scrollComponent->paddingBottom = mineFromEnd >= 1 && mineFromEnd <= 4 ? 2 : 122;
    scrollComponent->RefreshWrapContent(isThere ? int32_t(list.size()) : 0, true);
    scrollComponent->MoveToTargetPosition(0);
}

// Also shows the pinned row, unless the player's own row is in view above it.
void LeaderboardUI::RefreshRow(LeaderboardItem& row, int32_t index)
{
    const auto& list = LeaderboardModel::RankDic(selectType);
    if (index < 0 || size_t(index) >= list.size()) return;
    row.SetData(list[size_t(index)]);
    float height = selfInfoItem->node->WorldPosition().y;
    bool isInView = std::ranges::any_of(scrollComponent->ItemList(), [height](engine::VeliskWrapContentItem* one) {
        const auto& shown = static_cast<LeaderboardItem*>(one)->Data();
        return shown && shown->IsMine() && one->node->WorldPosition().y >= height;
    });
    LeaderboardModel::Entry mine = LeaderboardModel::MyRankData(selectType);
    selfInfoItem->node->SetActive(!isInView && mine && mine->info->has_player_data());
}

// ---- taps on other players

// Opens the bubble beside the tapped row. A row near the pinned one is scrolled away from it first.
void LeaderboardUI::ShowButtonPanel(LeaderboardItem* row)
{
    float distance = row->node->WorldPosition().y - selfInfoItem->node->WorldPosition().y;
    if (std::abs(distance) > nearPinnedRow || row->Index() < 1) return ShowMsg(*row);
    int32_t index = row->Index();
    scrollComponent->MoveToTargetPositionAnimated(index).OnComplete(this, [this, index] {
        if (auto* now = static_cast<LeaderboardItem*>(scrollComponent->GetItem(index))) ShowMsg(*now);
    });
}

void LeaderboardUI::ShowMsg(const LeaderboardItem& row)
{
    const LeaderboardData& player = *row.Data();
    PlayerMsgData who{.postion = row.avatarComponent->node->WorldPosition() + Vec3(besideTheAvatar, 0),
                      .userName = player.info->player_data().name(),
                      .userId = player.UserID()};
    PlayerMsgUI::Open(who);
}

void LeaderboardUI::ShowAllianceInfo(const LeaderboardData& entry)
{
    LeagueModel::ClientRequest_OtherLeagueData(int32_t(entry.info->player_data().alliance_id()));
}

void LeaderboardUI::CloseButtonPanel() { buttonPanel->SetActive(false); }
