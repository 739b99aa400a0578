#include "game/features/raids/PlunderArenaUI.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/features/players/PlayerMsgUI.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

using Model = PlunderArenaUIModel;

// A row in the arena's ranking: a player with his trophies, and the button to challenge him.
class PlunderArenaRandItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void Show(LeaderboardModel::Entry entry);

    // Shows by how many places a player has risen or fallen.
    static void ShowVariety(Image* image, Label* text, int32_t change, bool isOnDark = false);

private:
    void ShowPlace();
    void ShowPlayer();
    void OnAllianceIconButtonClick();
    void OnChallengeButtonClick();

    LeaderboardModel::Entry data;
    Image *FIELD(bGImage), *FIELD(defaultBGImage), *FIELD(specialImage), *FIELD(randVarietyImage);
    Label *FIELD(randText), *FIELD(randVarietyText);
    AvatarComponent* FIELD(avatarComponent);
    Label *FIELD(peopleNameText), *FIELD(allianceText), *FIELD(segmentLevelText), *FIELD(trophyMountText);
    Image *FIELD(vipIconImage), *FIELD(allianceIconImage), *FIELD(segmentImage);
    Button *FIELD(allianceIconButton), *FIELD(challengeButton);
    Label* FIELD(challengeText);
};
COMPONENT(PlunderArenaRandItem)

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
    bool isOpen = Model::CanBeChallenged(*data);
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
    if (!Model::CanBeChallenged(*data)) return AnimMgr::PlayThirdLevelTip(noDuelText);
    if (!Model::HasUnlockedDuels()) return AnimMgr::PlayThirdLevelTip(duelsOpenText);
    PlayerDetailedInforUICtrl::Challenge duel{
        .price = Model::ChallengeCost(), .canBegin = Model::CanBeginDuel, .begin = Model::PlunderBattleStart};
    PlayerDetailedInforUICtrl::AskFor(data->UserID(), duel);
    AnalyticsModel::UserDefineEvent(SelfEvent::Plunder_Active_Challenge_Player);
}

// An item in a row of the arena's weekly rewards.
class PlunderArenaRewardDesItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(const CommonRewardData& item);

private:
    Button* FIELD(itemButton);
    CommonItemFrame* FIELD(frameImage);
    Image* FIELD(iconImage);
    Label* FIELD(mountText);
    int32_t id = 0;
};
COMPONENT(PlunderArenaRewardDesItem)

void PlunderArenaRewardDesItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void PlunderArenaRewardDesItem::Show(const CommonRewardData& item)
{
    id = item.rewardID;
    frameImage->RefreshUI(id, {.playAnimation = true});
    iconImage->sprite = ComUtil::GetSprite(id);
    mountText->SetText(Format("x{0}", item.rewardCount));
}

// A row in the list of the arena's weekly rewards: what a range of ranks wins.
class PlunderArenaRewardItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(const Model::Reward& reward, int32_t place);

private:
    Image *FIELD(defaultImage), *FIELD(specialImage);
    Label *FIELD(randText), *FIELD(randDesText), *FIELD(randDes2Text);
    ListView* FIELD(itemList);
    Model::Reward data;
};
COMPONENT(PlunderArenaRewardItem)

void PlunderArenaRewardItem::Created()
{
    itemList->Rows<PlunderArenaRewardDesItem>(
        [this](PlunderArenaRewardDesItem& row, int32_t index) { row.Show(data.items[size_t(index)]); });
}

void PlunderArenaRewardItem::Show(const Model::Reward& reward, int32_t place)
{
    data = reward;
    const RankRewardData* row = TableDataMgr::GetSingleRankRewardData(reward.id);
    if (!row || row->range.size() != 2) return;
    bool isMedal = row->range[0] <= 3;
    specialImage->node->SetActive(isMedal);
    defaultImage->node->Parent()->SetActive(!isMedal);
    randText->SetText(std::to_string(place));
    if (isMedal) specialImage->sprite = RaidGrades::GetRankSprite(row->range[0]);
    randDesText->SetText(RaidGrades::GetRankingString({row->range[0], row->range[1]})[0]);
    randDes2Text->SetText(row->rangeText);
    itemList->RefreshWrapContent(int32_t(data.items.size()), true);
}

// A place in the ranking: a medal for the first three, a plain sign with the number for all others.
class ShowRandLevelMsg : public Component {
public:
    void Init(int32_t place);  // from 1; -1 for a player without a place

private:
    Image* FIELD(defaultImage);
    Label* FIELD(myRandText);
    Image* FIELD(specialImage);
};
COMPONENT(ShowRandLevelMsg)

void ShowRandLevelMsg::Init(int32_t place)
{
    bool isMedal = place >= 1 && place <= 3;
    defaultImage->node->Parent()->SetActive(!isMedal);
    specialImage->node->SetActive(isMedal);
    myRandText->SetText(place < 0 ? "--" : std::to_string(place));
    if (isMedal) specialImage->sprite = RaidGrades::GetRankSprite(place);
}

COMPONENT(PlunderArenaUI)

namespace {

// The player's place in the ranking, or -1 while he has none.
int32_t OwnPlace()
{
    LeaderboardModel::Entry mine = LeaderboardModel::MyRankData(GameProto::RANK_TYPE_PLUNDER);
    return mine && mine->actualRanking >= 0 ? mine->actualRanking + 1 : -1;
}

}  // namespace

void PlunderArenaUI::Created()
{
    enterContestButton->click.Add(this, [this] {
        if (LeaderboardModel::RankDic(GameProto::RANK_TYPE_PLUNDER).empty()) return Debug::Log("掠夺数据还未到达");
        InitWeekArenaMsg();
    });
    arenaRandReturnButton->click.Add(this, &PlunderArenaUI::Init);
    Model::Event_PlunderStatusChange().Add(this, [this] {
        if (node->IsActiveInTree()) Refresh();
    });
    arenaRandVeliskWrapContent->Rows<PlunderArenaRandItem>([](PlunderArenaRandItem& row, int32_t index) {
        row.Show(LeaderboardModel::RankDic(GameProto::RANK_TYPE_PLUNDER)[size_t(index)]);
    });
    arenaRewardVeliskWrapContent->Rows<PlunderArenaRewardItem>(
        [](PlunderArenaRewardItem& row, int32_t index) { row.Show(Model::Rewards()[size_t(index)], index + 1); });
}

void PlunderArenaUI::Update()
{
    const float left = Model::WeekTime();  // 0 in a week without a contest
    plunderArenaTimeText->SetText(left > 0 ? SharedTexts::GetTimeStr(left) : "");
}

void PlunderArenaUI::Init()
{
    constexpr int32_t endsInText = 29500003;
    bool isLoaded = Model::IsLoaded(), isOpen = Model::IsOpen();
    weekArenaEntrance->SetActive(true);
    weekArenaMsg->SetActive(false);
    for (Node* part : {arenaClock, enterContestButton->node, arenaRewardVeliskWrapContent->node})
        part->SetActive(isLoaded);
    plunderArenaTimeDesText->SetText(isOpen ? endsInText : Words::BeginsIn);
    enterContestButton->interactable = isOpen;
    enterContestText->style = isOpen ? "green" : "grey";
    enterContestButton->node->Find("ButtonAnimation")->Get<Image>()->look =
        isOpen ? nullptr : SharedLooks::GetGreyMaterial();
    arenaRewardVeliskWrapContent->RefreshWrapContent(int32_t(Model::Rewards().size()), true);
    showRandLevelMsg->Init(OwnPlace());
}

void PlunderArenaUI::Refresh() { weekArenaMsg->IsActive() ? InitWeekArenaMsg() : Init(); }

void PlunderArenaUI::InitWeekArenaMsg()
{
    weekArenaEntrance->SetActive(false);
    weekArenaMsg->SetActive(true);
    LeaderboardModel::Entry mine = LeaderboardModel::MyRankData(GameProto::RANK_TYPE_PLUNDER);
    myRank->Init(OwnPlace());
    int32_t change = mine ? mine->rankingChange : 0;
    PlunderArenaRandItem::ShowVariety(randVarietyImage, randVarietyText, change, true);
    Anchored.y.set(*randVarietyImage->node, change ? -17.76f : -35.f);
    const int32_t trophies = mine ? int32_t(mine->info->score()) : PlayerData::TrophyCount();
    auto grade = RaidGrades::GetPlunderGrade(trophies);
    myRandTrophyMountText->SetText(std::to_string(trophies));
    mySegmentImage->sprite = grade.badge;
    mySegmentText->SetText(grade.numeral);
    Node* places[] = {firstPlace, twoPlace, threePlace};
    for (size_t i = 0; i < std::size(places); i++) {
        places[i]->SetActive(i < Model::LastLeaders().size());
        if (i >= Model::LastLeaders().size()) continue;
        const Model::Leader& leader = Model::LastLeaders()[i];
        std::string name = places[i]->Name();
        auto its = RaidGrades::GetPlunderGrade(leader.score);
        places[i]
            ->FindBelow(name + "NameText")
            ->Get<Label>()
            ->SetText(Format("{0}.{1}", i + 1, engine::RichText::Escape(leader.name)));
        places[i]->FindBelow(name + "TrophyMountText")->Get<Label>()->SetText(std::to_string(leader.score));
        places[i]->FindBelow(name + "SegmentImage")->Get<Image>()->sprite = its.badge;
        places[i]->FindBelow(name + "Text")->Get<Label>()->SetText(its.numeral);
    }
    auto count = int32_t(LeaderboardModel::RankDic(GameProto::RANK_TYPE_PLUNDER).size());
    arenaRandVeliskWrapContent->RefreshWrapContent(count, true);
}
