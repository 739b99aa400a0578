#include "engine/scene/Area.h"
#include "game/features/activities/CheckStageRewardItem.h"
#include "game/features/activities/CheckStamp.h"
#include "game/features/activities/DailyCheckItem.h"
#include "game/features/activities/NoviceWelfareItem.h"
#include "game/features/chapters/ChapterItem.h"
#include "game/features/handbook/Handbook_IdItem.h"
#include "game/features/profile/AvatarFrameItem.h"
#include "game/features/profile/AvatarItem.h"
#include "game/features/tasks/TaskGameData.h"
#include "game/features/tasks/TaskItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TaskRows.h"
#include "tests/TestGame.h"

using namespace engine;

// The animations of rows and pages: when they are over, and what they leave behind.
namespace {

struct Sheet {
    Sheet()
    {
        canvas->Add<Canvas>();
        game.Row<TaskData>(1).helpText = 0;
        game.Row<TaskData>(2).helpText = 23400020;
        game.Row<LevelData>(1).taskList = {7, 8, 9};
        game.Row<LevelData>(2).challengeLevel = true;
    }

    template <class T>
    T& Make(const char* name = nullptr)
    {
        std::string type = FieldTypeOf<T*>().name;
        return *Templates::Make(name ? name : type, canvas)->template Get<T>();
    }
    template <class T>
    T* Plain()
    {
        Node* node = canvas->AddChild("plain");
        node->MakeArea();
        return node->Add<T>();
    }
    ChapterItem& Chapter(int32_t id)
    {
        auto& item = Make<ChapterItem>();
        item.SetTableData(game.Row<LevelData>(id));
        return item;
    }
    std::shared_ptr<TaskGameData> Task(int32_t id) { return std::make_shared<TaskGameData>(game.Row<TaskData>(id)); }
    Image* Star()
    {
        auto* star = Plain<Image>();
        star->sprite = Sprites::Get("icon_task_star");
        return star;
    }

    TestGame game;
    Node* canvas = Scene::Root()->AddChild("sheet");
};

using Done = AnimMgr::Callback;
struct Duration {
    const char* what;
    double seconds;
    void (*start)(Sheet& sheet, Done done);
};

const Duration durations[] = {
    {"a digit of the countdown", 0.48,
     [](Sheet& s, Done done) { AnimMgr::PlayChapterStartCountdown(s.Plain<Label>(), done); }},
    {"a banner with decorations", 0.22,
     [](Sheet& s, Done done) { AnimMgr::PlayChapterSceneTipAnimation(s.Star()->node, s.Star()->node, done); }},
    {"the title of the last page", 0.7,
     [](Sheet& s, Done done) {
         AnimMgr::PlayerChapterOverTitleAnimation({s.Star(), s.Plain<Label>(), {s.Star(), s.Star()}, true}, done);
     }},
    {"a banner that waits first", 2.185,
     [](Sheet& s, Done done) { AnimMgr::PlayAnnouncementAnimation(s.Star()->node, done, 2); }},
    {"a button that wants to be noticed", 6.1,
     [](Sheet& s, Done done) { AnimMgr::PlayMainUIButtonAnim(s.Star()->node, done); }},
    {"the next task", 0.5 + 0.65,
     [](Sheet& s, Done done) { s.Make<TaskItem>().PlayRefreshTaskAnimation(s.Task(1), 0.5f, s.Star(), done); }},
    {"the next task with its help", 0.5 + 0.87,
     [](Sheet& s, Done done) { s.Make<TaskItem>().PlayRefreshTaskAnimation(s.Task(2), 0.5f, s.Star(), done); }},
    {"the tip about a task", 1.8,
     [](Sheet& s, Done done) { AnimMgr::PlayTaskTipAnimation(s.Plain<Group>(), s.Plain<Label>(), done); }},
    {"a legendary card", 3.09,
     [](Sheet& s, Done done) {
         Image* bg = s.Star();
         s.Make<Handbook_IdItem>().PlayHandbookIdItemUnlockAnim(s.canvas, bg->node, bg).OnComplete(done);
     }},
    {"an avatar", 0.925, [](Sheet& s, Done done) { s.Make<AvatarItem>().PlayUnlock().OnComplete(done); }},
    {"an avatar's frame", 0.775, [](Sheet& s, Done done) { s.Make<AvatarFrameItem>().PlayUnlock().OnComplete(done); }},
    {"a day's check-in", 0.14,
     [](Sheet& s, Done done) { CheckStamp::PlayDailyCheckAnimation(s.Make<DailyCheckItem>(), s.Star(), done); }},
    {"three days of a newcomer", 0.72,
     [](Sheet& s, Done done) {
         std::vector<NoviceWelfareItem*> days;
         for (int day = 0; day < 3; day++) days.push_back(&s.Make<NoviceWelfareItem>());
         CheckStamp::PlayNoviceWalfareAnimation(days, s.Star(), done);
     }},
    {"no day at all", 0.01, [](Sheet& s, Done done) { CheckStamp::PlayNoviceWalfareAnimation({}, s.Star(), done); }},
    {"the piggy bank", 0.8,
     [](Sheet& s, Done done) { AnimMgr::PlayNoviceBackAnimation({s.Star()->node}, s.Star()->node, done); }},
};

TEST(RowAnimations, EndInTime)
{
    for (const Duration& one : durations) {
        SCOPED_TRACE(one.what);
        Sheet sheet;
        int ends = 0;
        one.start(sheet, [&] { ends++; });
        if (one.seconds > 0.02) sheet.game.Step(one.seconds - 0.01);
        EXPECT_EQ(ends, 0);
        sheet.game.Step(0.02);
        EXPECT_EQ(ends, 1);
    }
}

TEST(RowAnimations, AnUnlockedChapterShowsItsStarsOrItsBar)
{
    for (bool challenge : {false, true}) {
        Sheet sheet;
        ChapterItem& item = sheet.Chapter(challenge ? 2 : 1);
        bool over = false;
        item.PlayUnlockChapterAnimation([&] { over = true; });
        sheet.game.Step(0.2 + (challenge ? 1.12 : 1.468) - 0.01);  // the stars pop out one after another
        EXPECT_FALSE(over);
        sheet.game.Step(0.08);
        EXPECT_TRUE(over);
        EXPECT_FALSE(item.lockedLogo->node->IsActive());
        EXPECT_EQ(item.sliderValue->node->IsActive(), challenge);
        EXPECT_EQ(item.starGroup->IsActive(), !challenge);
        EXPECT_NEAR(item.starImages[2]->node->Scale().x, challenge ? 0 : 1, 0.001);
        EXPECT_NEAR(item.itemButton->node->Scale().x, 1, 0.001);
        EXPECT_NEAR(item.background->GetColor().a, 1, 0.001);
    }
}

TEST(RowAnimations, TheNextTaskComesWhileTheRowIsOutOfSight)
{
    Sheet sheet;
    auto& item = sheet.Make<TaskItem>();
    sheet.game.Row<TaskData>(2).count = 12;
    const float place = item.top->node->area->Anchored().y;
    item.PlayRefreshTaskAnimation(sheet.Task(2), 0.5f, sheet.Star(), {});
    sheet.game.Step(0.74);
    EXPECT_NE(item.progressText->Text(), "0/12");
    EXPECT_LT(item.top->alpha, 0.05f);
    sheet.game.Step(0.02);
    EXPECT_EQ(item.progressText->Text(), "0/12");
    EXPECT_FALSE(item.helpButton->node->IsActive());
    bool isSkipped = false;
    item.Event_OnTaskItemSkipButtonClick.Add(&item, [&](TaskItem&) { isSkipped = true; });
    sheet.game.Step(0.7);
    item.skipButton->Click();
    EXPECT_FALSE(isSkipped) << "the player meant the last task";
    EXPECT_TRUE(item.helpButton->node->IsActive());
    EXPECT_NEAR(item.top->node->area->Anchored().y, place, 0.001);
    EXPECT_EQ(item.top->alpha * item.bottom->alpha, 1);
}

TEST(RowAnimations, ALegendaryCardEndsFaceUpWhereItLay)
{
    Sheet sheet;
    auto& card = sheet.Make<Handbook_IdItem>();
    card.node->SetPosition({300, -100, 2});
    Image* dark = sheet.Star();
    card.PlayHandbookIdItemUnlockAnim(sheet.canvas, dark->node, dark);
    sheet.game.Step(0.87);
    EXPECT_TRUE(card.unlockContent->IsActive());
    EXPECT_TRUE(card.shadows[0]->IsActive());
    EXPECT_NEAR(card.node->Position().y, 20, 0.001);
    sheet.game.Step(2.3);
    EXPECT_NEAR((card.node->Position() - Vec3(300, -100, 2)).Length(), 0, 0.001);
    EXPECT_NEAR(dark->GetColor().a, 0, 0.001);
}

TEST(RowAnimations, AStampLeavesItsMark)
{
    Sheet sheet;
    auto& day = sheet.Make<DailyCheckItem>();
    Image* stamp = sheet.Star();
    bool marked = false;
    CheckStamp::PlayDailyCheckAnimation(day, stamp, [&] { marked = day.receivedIcon->node->IsActive(); });
    sheet.game.Step(0.1);
    EXPECT_TRUE(stamp->node->IsActive());
    sheet.game.Step(0.1);
    EXPECT_TRUE(marked);
    EXPECT_FALSE(stamp->node->IsActive());
    EXPECT_FALSE(day.canReceiveImage->IsActive());
}

TEST(RowAnimations, ReelsStopTogetherAtTheNewNumber)
{
    struct {
        int32_t start, end;
        const char* digits[3];
    } cases[] = {{95, 112, {"1", "1", "2"}}, {1199, 1200, {"12", "0", "0"}}, {50, 50, {"0", "5", "0"}}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.end);
        Sheet sheet;
        std::array<AnimMgr::Reel, 3> reels;
        for (auto& reel : reels) reel = {sheet.Plain<Label>(), sheet.Plain<Label>()};
        AnimMgr::PlaySlotMachineAnimation(one.start, one.end, reels);
        sheet.game.Step(0.07 * (one.end - one.start) + 0.01);
        for (int i = 0; i < 3; i++) {
            EXPECT_EQ(reels[i].present->Text(), one.digits[i]);
            EXPECT_EQ(reels[i].present->node->area->Anchored().y, 0);
        }
    }
}

TEST(RowAnimations, AnHourglassShowsOneHalfAtATime)
{
    Sheet sheet;
    Node *full = sheet.Star()->node, *empty = sheet.Star()->node;
    AnimMgr::PlayHourglassAnimation(full, empty);
    struct {
        double after;
        bool full;
    } moments[] = {{1.2, true}, {0.1, false}, {1.1, false}, {0.2, true}, {1, true}, {0.2, false}};
    for (auto [after, isFull] : moments) {
        sheet.game.Step(after);
        EXPECT_EQ(full->IsActive(), isFull);
        EXPECT_EQ(empty->IsActive(), !isFull);
    }
}

TEST(RowAnimations, ReadyRewardsHopOnTheirPlace)
{
    Sheet sheet;
    Node* mark = sheet.Star()->node;
    Anchored.set(*mark, {5, 7});
    AnimMgr::PlayCanReceiveTipAnimation(mark);
    sheet.game.Step(2.23 + 1.6);  // the animation repeats itself: this is in its second round
    EXPECT_NEAR(mark->area->Anchored().y, 47, 0.001);
    sheet.game.Step(0.7);
    EXPECT_NEAR(mark->area->Anchored().y, 7, 0.001);
    EXPECT_NEAR(mark->Scale().y, 1, 0.001);
}

}  // namespace
