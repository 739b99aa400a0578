#include "engine/scene/Scene.h"
#include "game/boot/NotificationMgr.h"
#include "game/native/DesktopNative.h"
#include "tests/TestGame.h"

TEST(Notifications, FollowTheSettingsAndAreCancelledWhenThePlayerReturns)
{
    TestGame game;
    SettingModel::SetOn(SettingLeftItemType::DailyBox, false);
    NotificationMgr::ScheduleNotice(SettingLeftItemType::DailyBox, 28000002, 700);
    NotificationMgr::ScheduleNotice(SettingLeftItemType::LevelBox, 28000001, 900);
    ASSERT_EQ(DesktopNative::Get().notices.size(), 1u);
    EXPECT_EQ(DesktopNative::Get().notices[0].seconds, 900);
    engine::Scene::Pause(false);
    EXPECT_TRUE(DesktopNative::Get().notices.empty());
}
