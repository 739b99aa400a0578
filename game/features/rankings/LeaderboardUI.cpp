#include "game/features/rankings/LeaderboardUI.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/players/PlayerMsgUI.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/Words.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

using namespace GameProto;

// One player's row in a ranking: the place and by how much it has changed, the player, the alliance and the score.
class LeaderboardItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    const LeaderboardModel::Entry& Data() const { return data; }
    void SetData(LeaderboardModel::Entry entry);

    Event<LeaderboardItem*> Event_ShowButtonPanel;  // another player's avatar was tapped
    Event<> Event_CloseButtonPanel;
    Event<const LeaderboardData&> Even_ShowAllianceInfo;

    AvatarComponent* FIELD(avatarComponent);

private:
    void ShowPlace();
    void ShowChange();
    void ShowPlayer();
    void ShowLeague();

    LeaderboardModel::Entry data;
    Image *FIELD(defaultImageBg), *FIELD(defaultImage);  // background of the rank number, from rank 4 on
    Image* FIELD(specialImage);                          // badge for ranks 1 to 3
    Image* FIELD(myselfBg);
    Label* FIELD(rankText);
    Image* FIELD(rankVarietyBg);
    Label* FIELD(rankVarietyText);
    Image* FIELD(equal);
    Label* FIELD(peopleNameText);
    Image* FIELD(vipImage);
    Image* FIELD(allianceIconImage);
    Label *FIELD(allianceText), *FIELD(score);
    Button *FIELD(alliaceBtn), *FIELD(closeButtonPanel);
};
COMPONENT(LeaderboardItem)

namespace {

// The player's own row is dark, those of others are light.
struct Colors {
    Color words, numberBack, rise, fall;
    const char *score, *unchanged;
};
const Colors colorsOfMine{Color::Hex(0xF2F3E4), Color::Hex(0xF2F3E4),           Color::Hex(0xB6E565),
                          Color::Hex(0xFF6994), "<color=#F2F3E4FF>{0}</color>", "rank_self_equal"};
const Colors colorsOfOthers{Color::Hex(0x7D5526), Color::Hex(0x170611),           Color::Hex(0x87B56E),
                            Color::Hex(0xFE5E5E), "<color=#7D5526FF>{0}</color>", "rank_other_equal"};

const Colors& ColorsOf(const LeaderboardData& entry) { return entry.IsMine() ? colorsOfMine : colorsOfOthers; }

void SetY(Node* node, float height)
{
    Vec3 place = node->Position();
    node->SetPosition({place.x, height, place.z});
}

}  // namespace

void LeaderboardItem::Created()
{
    avatarComponent->Event_OnAvatarButtonClick.Add(this, [this] {
        if (data && !data->IsMine()) Event_ShowButtonPanel.Raise(this);
    });
    alliaceBtn->click.Add(this, &LeaderboardItem::ShowLeague);
    closeButtonPanel->click.Add(this, [this] { Event_CloseButtonPanel.Raise(); });
}

void LeaderboardItem::SetData(LeaderboardModel::Entry entry)
{
    if (!entry) return;
    data = std::move(entry);
    ShowPlace();
    ShowChange();
    ShowPlayer();
}

void LeaderboardItem::ShowPlace()
{
    int32_t rank = data->displayRanking;
    bool hasSprite = rank != -1 && rank < 4;
    specialImage->node->SetActive(hasSprite);
    defaultImage->node->SetActive(!hasSprite);
    defaultImageBg->SetColor(ColorsOf(*data).numberBack.WithAlpha(hasSprite ? 0 : 1));
    if (hasSprite) specialImage->sprite = RaidGrades::GetRankSprite(rank);
    rankText->SetText(rank == -1 ? "--" : engine::ToText(rank));
}

void LeaderboardItem::ShowChange()
{
    const Colors& colors = ColorsOf(*data);
    int32_t change = data->rankingChange;
    const Color& color = change > 0 ? colors.rise : colors.fall;
    rankVarietyBg->node->SetActive(change != 0);
    rankVarietyBg->node->SetAngles({0, 0, change < 0 ? 180.f : 0});
    rankVarietyBg->SetColor(color);
    rankVarietyText->SetText(change == 0 ? "" : engine::ToText(std::abs(change)));
    rankVarietyText->SetColor(change == 0 ? Color::Hex(0xF6DA77) : color);
    equal->node->SetActive(change == 0);
    equal->sprite = UISpriteAtlasMgr::LoadSprite(colors.unchanged);
}

void LeaderboardItem::ShowPlayer()
{
    const Colors& colors = ColorsOf(*data);
    const Rank_info& info = *data->info;
    const Player_data& player = info.player_data();
    myselfBg->SetColor(Color::Hex(0xFFFFFF, data->IsMine() ? 1 : 0));
    score->SetText(Format(colors.score, info.score()));
    avatarComponent->ShowAvatar(int32_t(player.icon()), player.url_icon());
    avatarComponent->avatarButton->interactable = !data->IsMine();

    auto vip = int32_t(player.vip_level());
    float side = vip >= 7 && vip <= 10 ? 80 : 70;
    vipImage->node->SetActive(vip != 0);
    if (vip) UIUtil::SetSpritePreserveAspectAndSize(vipImage, SharedLooks::GetVipSprite(vip), {side, side});
    SetY(peopleNameText->node, vip ? -28 : 0);
    peopleNameText->SetText(engine::RichText::Escape(player.name()));
    peopleNameText->SetColor(data->IsMine() ? colors.words : engine::TextStyle::Named(peopleNameText->style).color);

    bool isInAlliance = player.alliance_id() != 0;
    allianceIconImage->sprite = SharedLooks::GetLeagueIcon(isInAlliance ? int32_t(info.allnc_icon()) : -1);
    SetY(allianceIconImage->node, isInAlliance ? 0 : -13.4f);
    allianceText->SetText(isInAlliance ? engine::RichText::Escape(info.allnc_name()) : "");
    allianceText->SetColor(colors.words);
}

void LeaderboardItem::ShowLeague()
{
    if (!data) return;
    if (data->info->player_data().alliance_id()) return Even_ShowAllianceInfo.Raise(*data);
    AnimMgr::PlayThirdLevelTip(Words::InNoAlliance);
}

COMPONENT(LeaderboardUI)

// Distances in world units: from an avatar to the bubble beside it, and from the pinned row to the rows that it may
// cover.
constexpr float besideTheAvatar = 0.15f, nearPinnedRow = 1.5f;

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
