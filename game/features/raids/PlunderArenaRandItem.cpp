#include "game/features/raids/PlunderArenaRandItem.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/features/players/PlayerMsgUI.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/Words.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(PlunderArenaRandItem, engine::VeliskWrapContentItem, bGImage, defaultBGImage, specialImage, randVarietyImage,
       randText, randVarietyText, avatarComponent, peopleNameText, allianceText, segmentLevelText, trophyMountText,
       vipIconImage, allianceIconImage, segmentImage, allianceIconButton, challengeButton, challengeText)

void PlunderArenaRandItem::Created()
{
    avatarComponent->Event_OnAvatarButtonClick.Add(this, [this] {
        if (!data || data->IsMine()) return;
        PlayerMsgData player{.postion = avatarComponent->node->WorldPosition() + Vec3(0.6f, 0),
                             .userName = data->info->player_data().name(),
                             .userId = data->UserID()};
        PlayerMsgUI::Open(player);
    });
    allianceIconButton->click.Add(this, &PlunderArenaRandItem::OnAllianceIconButtonClick);
    challengeButton->click.Add(this, &PlunderArenaRandItem::OnChallengeButtonClick);
}

void PlunderArenaRandItem::Show(LeaderboardModel::Entry entry)
{
    data = std::move(entry);
    bGImage->node->SetActive(data->IsMine());
    const Color light = Color::Hex(0xF2F3E4);  // for the player's row, which has a dark background
    peopleNameText->SetColor(data->IsMine() ? light : Color::Hex(0x914477));
    for (Label* words : {allianceText, trophyMountText}) {
        words->SetColor(data->IsMine() ? light : Color::Hex(0x7A5522));
    }
    defaultBGImage->SetColor(data->IsMine() ? light : Color::Hex(0x000000));
    ShowPlace();
    ShowPlayer();
}

void PlunderArenaRandItem::ShowPlace()
{
    constexpr int32_t lastMedal = 3;
    int32_t place = data->actualRanking + 1;
    specialImage->node->SetActive(place <= lastMedal);
    defaultBGImage->node->SetActive(place > lastMedal);
    if (place <= lastMedal) specialImage->sprite = RaidGrades::GetRankSprite(place);
    randText->SetText(std::to_string(place));
    ShowVariety(randVarietyImage, randVarietyText, data->rankingChange, data->IsMine());
    Anchored.y.set(*randVarietyImage->node, data->rankingChange ? 14.f : 0.f);
}

void PlunderArenaRandItem::ShowVariety(Image* image, Label* text, int32_t change, bool isOnDark)
{
    const Color rise = Color::Hex(isOnDark ? 0xB6E565 : 0x87B56E), fall = Color::Hex(isOnDark ? 0xFF6994 : 0xFE5E5E);
    Color color = change > 0 ? rise : change < 0 ? fall : Color::Hex(isOnDark ? 0xFFF875 : 0xF6DA77);
    image->sprite = UISpriteAtlasMgr::LoadSprite(change == 0 ? "equal" : "filter_arrow");
    image->node->SetScale({1, change < 0 ? -1.f : 1, 1});
    image->SetColor(color);
    text->SetText(change == 0 ? "" : std::to_string(std::abs(change)));
    text->SetColor(color);
}

void PlunderArenaRandItem::ShowPlayer()
{
    const GameProto::Player_data& player = data->info->player_data();
    avatarComponent->ShowAvatar(int32_t(player.icon()), player.url_icon());
    avatarComponent->avatarButton->interactable = !data->IsMine();
    peopleNameText->SetText(engine::RichText::Escape(player.name()));
    auto vip = int32_t(player.vip_level());
    vipIconImage->node->SetActive(vip != 0);
    if (vip) vipIconImage->sprite = SharedLooks::GetVipSprite(vip);
    Anchored.y.set(*peopleNameText->node, vip ? -34.f : -3.f);
    bool isInAlliance = player.alliance_id() != 0;
    Anchored.y.set(*allianceIconButton->node, isInAlliance ? 18.75f : 0.f);
    allianceIconImage->sprite = SharedLooks::GetLeagueIcon(isInAlliance ? int32_t(data->info->allnc_icon()) : -1);
    allianceText->SetText(isInAlliance ? engine::RichText::Escape(data->info->allnc_name()) : "");
    auto trophies = int32_t(data->info->score());
    auto grade = RaidGrades::GetPlunderGrade(trophies);
    segmentImage->sprite = grade.badge;
    segmentLevelText->SetText(grade.numeral);
    trophyMountText->SetText(std::to_string(trophies));
    bool isOpen = PlunderArenaUIModel::CanBeChallenged(*data);
    challengeButton->interactable = isOpen;
    challengeButton->node->Find("ButtonAnimation")->Get<Image>()->look =
        isOpen ? nullptr : SharedLooks::GetGreyMaterial();
    challengeText->style = isOpen ? "green" : "grey";
}

void PlunderArenaRandItem::OnAllianceIconButtonClick()
{
    auto alliance = int32_t(data->info->player_data().alliance_id());
    if (!alliance) return AnimMgr::PlayThirdLevelTip(Words::InNoAlliance);
    LeagueModel::ClientRequest_OtherLeagueData(alliance);
}

// Opens the window about the opponent, from which the duel begins.
void PlunderArenaRandItem::OnChallengeButtonClick()
{
    constexpr int32_t noDuelText = 29500036, duelsOpenText = 29500037;
    if (!PlunderArenaUIModel::CanBeChallenged(*data)) return AnimMgr::PlayThirdLevelTip(noDuelText);
    if (!PlunderArenaUIModel::HasUnlockedDuels()) return AnimMgr::PlayThirdLevelTip(duelsOpenText);
    using Arena = PlunderArenaUIModel;
    PlayerDetailedInforUICtrl::Challenge duel{
        .price = Arena::ChallengeCost(), .canBegin = Arena::CanBeginDuel, .begin = Arena::PlunderBattleStart};
    PlayerDetailedInforUICtrl::AskFor(data->UserID(), duel);
    AnalyticsModel::UserDefineEvent(SelfEvent::Plunder_Active_Challenge_Player);
}
