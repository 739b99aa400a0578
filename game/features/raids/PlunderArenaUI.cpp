#include "game/features/raids/PlunderArenaUI.h"

#include <network.pb.h>

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/raids/PlunderArenaRandItem.h"
#include "game/features/raids/PlunderArenaRewardItem.h"
#include "game/features/raids/ShowRandLevelMsg.h"
#include "game/tables/Words.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"

FIELDS(PlunderArenaUI, Component, weekArenaEntrance, weekArenaMsg, arenaClock, plunderArenaTimeDesText,
       plunderArenaTimeText, enterContestButton, enterContestText, arenaRandReturnButton, arenaRewardVeliskWrapContent,
       arenaRandVeliskWrapContent, showRandLevelMsg, myRank, randVarietyText, randVarietyImage, myRandTrophyMountText,
       mySegmentText, mySegmentImage, firstPlace, twoPlace, threePlace)

using Model = PlunderArenaUIModel;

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
