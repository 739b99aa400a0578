#include "game/features/rankings/LeaderboardItem.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/Words.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(LeaderboardItem, engine::VeliskWrapContentItem, avatarComponent, defaultImageBg, defaultImage, specialImage,
       myselfBg, rankText, rankVarietyBg, rankVarietyText, equal, peopleNameText, vipImage, allianceIconImage,
       allianceText, score, alliaceBtn, closeButtonPanel)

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
    const GameProto::Rank_info& info = *data->info;
    const GameProto::Player_data& player = info.player_data();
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
