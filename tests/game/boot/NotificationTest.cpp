#include "engine/desktop/Device.h"
#include "engine/scene/Scene.h"
#include "game/boot/NotificationMgr.h"
#include "game/tables/L10NMgr.h"
#include "tests/TestGame.h"

TEST(Notifications, FollowTheSettingsAndAreCancelledWhenThePlayerReturns)
{
    TestGame game;
    std::vector<std::string> shown;
    engine::Device::SetServices({.notify = [&](const std::string& text) { shown.push_back(text); }});
    SettingModel::SetOn(SettingLeftItemType::DailyBox, false);
    NotificationMgr::ScheduleNotice(SettingLeftItemType::DailyBox, 28000002, 1);
    NotificationMgr::ScheduleNotice(SettingLeftItemType::LevelBox, 28000001, 1);
    NotificationMgr::ScheduleNotice(SettingLeftItemType::Activities, 28000005, 3);
    game.Step(2);
    engine::Scene::Focus(true);
    game.Step(2);
    EXPECT_EQ(shown, std::vector{L10NMgr::GetText(28000001)});
}
