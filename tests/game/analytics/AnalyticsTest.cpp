#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/analytics/ReportedEvents.h"
#include "game/core/PlayerData.h"
#include "tests/TestGame.h"

namespace {

std::vector<std::string> NamesFor(ReportTo to)
{
    std::vector<std::string> names;
    for (const ReportedEvent& event : ReportedEvents::Latest()) {
        if (event.to == to) names.push_back(event.name);
    }
    return names;
}

}  // namespace

TEST(Analytics, DifferencesInTrophiesAreReportedInSections)
{
    TestGame game;
    struct {
        int32_t difference;
        const char* section;
    } cases[] = {{-3000, "-2500"}, {-250, "-250"}, {-249, "-100"}, {0, "100"}, {2500, "2500"}, {2501, "0"}};
    for (auto [difference, section] : cases) {
        AnalyticsModel::PlunderMatchCupRecording(5000 + difference, 5000);
        EXPECT_EQ(ReportedEvents::Latest().back().name, std::string("PLUNDER_MATCH_CUP_RECORDING") + section);
    }
}

TEST(Analytics, EventsCarryTheNamesThatTheServiceKnows)
{
    TestGame game;
    AnalyticsModel::UserDefineEvent(SelfEvent::Qitianle_FinishTask_PlayerLevel, "7");
    EXPECT_EQ(ReportedEvents::Latest().back(),
              (ReportedEvent{
                  ReportTo::Analytics, "Qitianle_FinishTask_PlayerLevel", {{"Qitianle_FinishTask_PlayerLevel", "7"}}}));
    AnalyticsModel::UserRightEvent(SelfEvent::VIP_LEVEL, "", "lost");
    EXPECT_EQ(ReportedEvents::Latest().back(), (ReportedEvent{ReportTo::Analytics, "VIP_LEVEL", {}}));

    size_t before = ReportedEvents::Latest().size();
    AnalyticsModel::BuyPayTreasureChest(725, 1);  // this chest is free, so nothing is reported
    EXPECT_EQ(ReportedEvents::Latest().size(), before);
    AnalyticsModel::BuyPayTreasureChest(733, 12);
    EXPECT_EQ(ReportedEvents::Latest().back().values.at(0).second, "宝箱类型：733宝箱ID：12");
}

TEST(Analytics, LevelsUpToTheThirtiethAreReportedToTheAttributionService)
{
    TestGame game;
    AttributionModel::AttributionPlayerLevelUpEventSend(2);
    AttributionModel::AttributionPlayerLevelUpEventSend(30);
    AttributionModel::AttributionPlayerLevelUpEventSend(31);
    EXPECT_EQ(NamesFor(ReportTo::Attribution), (std::vector<std::string>{"lev002", "lev030"}));
    EXPECT_EQ(NamesFor(ReportTo::Platform),
              (std::vector<std::string>{"level_2", "eventUserLevelUpgrade", "level_30", "eventUserLevelUpgrade",
                                        "eventUserLevelUpgrade"}));
}

TEST(Analytics, SomeMilestonesAreReportedOnceADevice)
{
    TestGame game;
    AttributionModel::SendAttributionEventNoRepeat(AttributionEvent::FirstRaidWon);
    AttributionModel::SendAttributionEventNoRepeat(AttributionEvent::FirstRaidWon);
    EXPECT_EQ(NamesFor(ReportTo::Attribution).size(), 1u);
    game.Restart();
    AttributionModel::SendAttributionEventNoRepeat(AttributionEvent::FirstRaidWon);
    EXPECT_TRUE(NamesFor(ReportTo::Attribution).empty());
}
