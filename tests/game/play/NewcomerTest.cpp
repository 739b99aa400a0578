#include <gtest/gtest.h>
#include <network.pb.h>

#include "engine/Names.h"
#include "engine/ui/Canvas.h"
#include "game/core/PlayerData.h"
#include "game/features/handbook/EvolutionaryEntrance.h"
#include "game/features/tutorial/FingerAnimation.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "tests/game/play/CarelessPlayer.h"

namespace {

Vec2 OnScreen(const Node& node, Vec2 place)
{
    return Canvas::Of(node)->GetCamera()->WorldToScreen(node.ToWorld(place));
}

// The step of the tutorial that is shown now; null when there is none.
const TutorialUIDataEditor* WhatLeads()
{
    for (const auto& [section, state] : TutorialModel::TutorialStateDict()) {
        const TutorialUIDataEditor* shown = TutorialUIModel::OverlayOf(section);
        if (!shown || shown->node->Get<Group>()->alpha == 0) continue;
        for (const Node* part : {shown->dialogue, shown->indicating, shown->move, shown->fullScreenClick})
            if (part->IsActive() && part->Scale().x > 0) return shown;
    }
    return nullptr;
}

// Does what the tutorial's step asks for: taps an answer, or does what the hand shows. A hasty player skips the
// answers.
void Follow(CarelessPlayer& player, const TutorialUIDataEditor& leader, bool isHasty)
{
    player.story += engine::Format("step {0} on {1}\n", leader.TutorialId(),
                                   UIMgr::CurrentUI() ? UIMgr::CurrentUI()->Name() : "nothing");
    isHasty = isHasty && leader.indicating->IsActive();
    std::vector<Button*> answers = player.ButtonsWithinReach();
    std::erase_if(answers, [&](const Button* one) { return !one->node->IsWithin(leader.dialogue); });
    if (!isHasty && !answers.empty()) return player.Tap(*answers[player.Dice(uint32_t(answers.size()))]);
    if (leader.move->IsActive()) {
        const FingerAnimation& hand = *leader.fingerAnimation;
        const Vec2 from = OnScreen(*hand.node, hand.from);
        if (player.Dice(2)) player.driver->Tap(from);  // closes what may cover the object
        return player.driver->Drag(from, OnScreen(*hand.node, hand.to), 0.5);
    }
    if (leader.indicating->IsActive()) player.driver->Tap(OnScreen(*leader.indicating, {}));
}

// Follows the tutorial. Returns the step at which the player gets stuck, or an empty text.
std::string DeadEnd(CarelessPlayer& player)
{
    player.TapAt("AntiAddictionUI/confirmButton");  // this panel covers all others
    for (int second = 0; second < 20; second++) {
        player.driver->Step(1, 10);
        const TutorialUIDataEditor* leader = WhatLeads();
        if (!leader) continue;
        int32_t step = leader->TutorialId();
        for (int tries = 0; tries < 8 && leader && leader->TutorialId() == step; tries++) {
            Follow(player, *leader, tries % 2 == int(player.Dice(2)) && tries < 4);
            player.driver->Step(2, 10);
            leader = WhatLeads();
        }
        if (!leader || leader->TutorialId() != step) return "";
        bool goesByItself = TutorialUIModel::FindUIdata(leader->IntervalId(), step)->endTimeOver > 0;
        return goesByItself ? "" : engine::Format("step {0} leads nowhere\n", step);
    }
    return "";
}

// Gives the player all that the tutorial needs, and begins it anew.
void BeginToLearn()
{
    constexpr int32_t dragons[] = {55002, 55002, 55003, 55003};
    ObjectReport report;
    Deliver({std::begin(dragons), std::end(dragons)}, TrophyBallMgr::PlaceInView(), report);
    report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
    TutorialModel::InitTutorialData("");
}

// Goes where other sections of the tutorial begin.
void VisitSomething(CarelessPlayer& player)
{
    if (!CarelessPlayer::IsAtHome()) return;
    switch (player.Dice(4)) {
        case 0:
            return void(player.TapOneOf({"plunderUIButton"}));
        case 1:
            return void(player.TapOneOf({"chapterButton"}));
        case 2:
            return Scene::Root()->GetAllWithin<EvolutionaryEntrance>()[0]->Tapped();
    }
}

}  // namespace

// New players follow the tutorial and sometimes do something else, while all kinds of things go wrong.
// PLAYERS=60 ./test Newcomers plays more of them.
class Newcomers : public testing::TestWithParam<uint32_t> {};

TEST_P(Newcomers, AreLedOnWhateverHappens)
{
    CarelessPlayer player(GetParam(), true);
    auto playAgain = [&] {
        return engine::Format("PLAYERS={0}-{0} ./test Newcomers plays it again:\n{1}", GetParam(), player.story);
    };
    if (PlayerData::Level() > 1) BeginToLearn();
    for (int round = 0; round < 8 && !HasFailure(); round++) {
        VisitSomething(player);
        for (int steps = 0; steps < 3; steps++) {
            EXPECT_EQ(DeadEnd(player), "") << playAgain();
            player.Play(int(player.Dice(3)));
        }
        player.HaveBadLuck();
        EXPECT_EQ(player.Faults(), "") << playAgain();
    }
    auto isLed = [] {
        using enum TutorialSection;
        return !TutorialModel::IsTutorialComplete(Save) || !TutorialModel::IsTutorialComplete(DailyChest);
    };
    for (int round = 0; round < 60 && isLed() && !HasFailure(); round++) {
        EXPECT_EQ(DeadEnd(player), "") << playAgain();
        player.ComeHome();
    }
    EXPECT_FALSE(isLed()) << playAgain();
    EXPECT_FALSE(player.ButtonsWithinReach().empty()) << playAgain();
    if (!HasFailure()) EXPECT_EQ(player.WhatANewStartChanges(), "") << playAgain();
}

INSTANTIATE_TEST_SUITE_P(Seeds, Newcomers, testing::ValuesIn(CarelessPlayer::Numbers(1)),
                         testing::PrintToStringParamName());
