#include <gtest/gtest.h>
#include <network.pb.h>

#include "engine/Names.h"
#include "engine/ui/Canvas.h"
#include "game/core/PlayerData.h"
#include "game/features/evolution/EvolutionaryEntrance.h"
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
const TutorialUIDataEditor* ShownStep()
{
    for (const auto& [section, state] : TutorialModel::TutorialStateDict()) {
        const TutorialUIDataEditor* shown = TutorialUIModel::OverlayOf(section);
        if (!shown || shown->node->Get<Group>()->alpha == 0) continue;
        for (const Node* part : {shown->dialogue, shown->indicating, shown->move, shown->fullScreenClick})
            if (part->IsActive() && part->Scale().x > 0) return shown;
    }
    return nullptr;
}

// Whether a panel lies over the captain, such as an error, or the question whether to leave the game.
bool IsCovered(const TutorialUIDataEditor& step)
{
    return std::ranges::any_of(Scene::Root()->GetAllWithin<UIBase>(Node::Hidden::Skip), [&](const UIBase* panel) {
        const auto* canvas = panel->node->Get<Canvas>();
        return canvas && canvas->Order() > step.node->Get<Canvas>()->Order();
    });
}

// Does what the tutorial's step asks for: taps an answer, or does what the hand shows. A hasty player skips the
// answers.
void Follow(CarelessPlayer& player, const TutorialUIDataEditor& step, bool isHasty)
{
    player.story += engine::Format("step {0} of the tutorial ({1})\n", step.TutorialId(), CarelessPlayer::TopPanel());
    if (IsCovered(step)) return player.LeaveWindow();
    isHasty = isHasty && step.indicating->IsActive();
    std::vector<Button*> answers = player.ButtonsWithinReach();
    std::erase_if(answers, [&](const Button* one) { return !one->node->IsWithin(step.dialogue); });
    if (!isHasty && !answers.empty()) return player.Tap(*answers[player.Dice(uint32_t(answers.size()))]);
    if (step.move->IsActive()) {
        const FingerAnimation& hand = *step.fingerAnimation;
        const Vec2 from = OnScreen(*hand.node, hand.from);
        if (player.Dice(2)) player.Tap(from);  // closes what may cover the object
        return player.driver->Drag(from, OnScreen(*hand.node, hand.to), 0.5);
    }
    if (step.indicating->IsActive()) player.Tap(OnScreen(*step.indicating, {}));
}

// Follows the tutorial's present step. Returns a fault if the next one does not come, or else an empty text.
std::string FollowTutorial(CarelessPlayer& player)
{
    for (int second = 0; second < 20; second++) {
        player.driver->Step(1, 10);
        const TutorialUIDataEditor* shown = ShownStep();
        if (!shown) continue;
        int32_t step = shown->TutorialId();
        for (int tries = 0; tries < 8 && shown && shown->TutorialId() == step; tries++) {
            Follow(player, *shown, tries % 2 == int(player.Dice(2)) && tries < 4);
            player.driver->Step(2, 10);
            shown = ShownStep();
        }
        if (!shown || shown->TutorialId() != step) return "";
        bool endsByItself = TutorialUIModel::FindUIdata(shown->IntervalId(), step)->endTimeOver > 0;
        if (endsByItself) return "";
        return engine::Format("after 8 tries to do what it asks for, the tutorial still shows step {0}\n", step);
    }
    return "";
}

// Gives the player all that the tutorial needs, and begins it anew.
void BeginTutorial()
{
    constexpr int32_t dragons[] = {55002, 55002, 55003, 55003};
    ObjectReport report;
    Deliver({std::begin(dragons), std::end(dragons)}, TrophyBallMgr::ViewCenter(), report);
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

TEST_P(Newcomers, CanFollowTheTutorial)
{
    CarelessPlayer player(GetParam(), true);
    if (PlayerData::Level() > 1) BeginTutorial();
    for (int round = 0; round < 8 && !HasFailure(); round++) {
        VisitSomething(player);
        for (int steps = 0; steps < 3; steps++) {
            EXPECT_EQ(FollowTutorial(player), "") << player.HowToRepeat();
            player.Play(int(player.Dice(3)));
        }
        player.HaveBadLuck();
        EXPECT_EQ(player.Faults(), "") << player.HowToRepeat();
    }
    auto isInTutorial = [] {
        using enum TutorialSection;
        constexpr int32_t untilAdventuresOpen = 20240;  // may take longer than this test
        return !TutorialModel::IsTutorialComplete(Save) ||
               (!TutorialModel::IsTutorialComplete(DailyChest) &&
                TutorialModel::GetSectionIndex(DailyChest) != untilAdventuresOpen);
    };
    for (int round = 0; round < 60 && isInTutorial() && !HasFailure(); round++) {
        EXPECT_EQ(FollowTutorial(player), "") << player.HowToRepeat();
        player.ComeHome();
    }
    EXPECT_FALSE(isInTutorial()) << "the tutorial does not end\n" << player.HowToRepeat();
    EXPECT_FALSE(player.ButtonsWithinReach().empty()) << "no button can be tapped after the tutorial\n"
                                                      << player.HowToRepeat();
    if (!HasFailure()) EXPECT_EQ(player.ChangesAfterRestart(), "") << player.HowToRepeat();
}

INSTANTIATE_TEST_SUITE_P(Seeds, Newcomers, testing::ValuesIn(CarelessPlayer::Numbers(1)),
                         testing::PrintToStringParamName());
