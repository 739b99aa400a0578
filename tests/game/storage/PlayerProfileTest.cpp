#include "game/storage/PlayerProfile.h"

#include <network.pb.h>

#include <filesystem>

#include "engine/assets/Settings.h"
#include "game/core/PlayerData.h"
#include "game/net/NetAPI.h"
#include "game/net/NetMgr.h"
#include "game/storage/AccountData.h"
#include "game/storage/SecurityTool.h"
#include "tests/TestGame.h"

using engine::Settings;

TEST(SecurityTool, EncryptsLikeOtherProgramsWithTheSameKey)
{
    // Another program enciphered these texts with the key and the initialization vector of the settings.
    const std::pair<const char*, const char*> known[] = {
        {"", "QMmX6cke7mI="},
        {"12345678", "z++V/MPruPiPwE41l0VppQ=="},
        {"龙岛 isle", "W61GPL2RKbwqKWqkZLOEpw=="},
    };
    for (auto [text, enciphered] : known) {
        EXPECT_EQ(SecurityTool::EncryptString(text), enciphered);
        EXPECT_EQ(SecurityTool::DecryptString(enciphered), text);
    }
    for (const char* foreign : {"", "no Base64", "QMmX6cke", "AAAAAAAAAAA=", "z++V/MPruPg="}) {
        EXPECT_EQ(SecurityTool::DecryptString(foreign), std::nullopt) << foreign;
    }
}

TEST(PlayerProfile, ValuesAreEncryptedAndSurviveARestart)
{
    TestGame game;
    EXPECT_EQ(PlayerProfile::LoadGameCameraOrthographicSize(), 65);
    PlayerProfile::SaveGameCameraOrthographicSize(-81);
    PlayerProfile::SaveVersionCache("1.2@beta@3");
    PlayerProfile::SaveUserAgreement(true);
    EXPECT_FALSE(Settings::Has("KeyVersionCache"));
    std::string file = engine::Files::Persistent("settings.db");
    game.Restart();
    EXPECT_EQ(PlayerProfile::LoadGameCameraOrthographicSize(), -81);
    EXPECT_EQ(PlayerProfile::LoadVersionCache(), "1.2@beta@3");
    EXPECT_TRUE(PlayerProfile::LoadUserAgreement());
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);

    // Another player on this device.
    NetMgr::InitCache(PlayerData::UserID() + 1, 0);
    EXPECT_EQ(PlayerProfile::LoadGameCameraOrthographicSize(), 65);
    EXPECT_EQ(PlayerProfile::LoadVersionCache(), "1.2@beta@3");
}

TEST(PlayerProfile, DamagedEntriesCountAsMissing)
{
    TestGame game;
    const std::string key = "KeyGameLaunchCount", entry = SecurityTool::EncryptString(key);
    const std::string damaged[] = {
        "no cipher",
        SecurityTool::EncryptString("5"),
        SecurityTool::EncryptString("AnotherKey@5"),
        SecurityTool::EncryptString(key + "@many"),
    };
    for (const std::string& text : damaged) {
        Settings::Set(entry, text);
        EXPECT_EQ(PlayerProfile::LoadIntValue(key, 3), 3);
        EXPECT_EQ(PlayerProfile::LoadIntValue(key), 3);  // the default was stored in place of the damaged entry
    }
    PlayerProfile::SaveIntValue(key, 2);
    EXPECT_FALSE(PlayerProfile::LoadBoolValue(key, true));
}

TEST(PlayerProfile, KeepsTheAccountUntilItIsCleared)
{
    TestGame game;
    EXPECT_FALSE(PlayerProfile::LoadGuestAccountData());
    AccountData account{.userID = 7, .password = "p@ss", .mailAddress = "dragon@isle"};
    account.type = GameProto::PLATFORM_TYPE_GUEST_ANDRIOD;
    PlayerProfile::SaveThirdpartyAccount(account);
    EXPECT_EQ(PlayerProfile::LoadThirdpartyAccount(), account);
    EXPECT_NE(PlayerProfile::LoadStringValue("KeyThirdpartyAccount").find(R"("type":"GuestAndriod")"),
              std::string::npos);

    // Earlier versions stored the account like this.
    Settings::Set("KeyUserAccount", engine::ToJson(account));
    EXPECT_EQ(PlayerProfile::LoadGuestAccountData(), account);
    EXPECT_FALSE(Settings::Has("KeyUserAccount"));
    EXPECT_EQ(PlayerProfile::LoadGuestAccountData(), account);

    PlayerProfile::SaveVersionCache("1.2");
    PlayerProfile::ClearAccountData();
    EXPECT_FALSE(PlayerProfile::LoadGuestAccountData());
    EXPECT_FALSE(PlayerProfile::LoadThirdpartyAccount());
    EXPECT_EQ(PlayerProfile::LoadVersionCache(), "1.2");
}

TEST(PlayerProfile, KeepsGuestsOfTheSameNameFromDifferentServersApart)
{
    TestGame game;
    AccountData one{.type = GameProto::PLATFORM_TYPE_GUEST_ANDRIOD, .account = "player1", .password = "a"};
    AccountData other = one, renewed = one;
    other.password = "b";
    renewed.password = "c";
    for (const AccountData& guest : {one, other}) PlayerProfile::SaveGuestAccountData(guest, {});
    EXPECT_EQ(PlayerProfile::LoadGuests(), (std::vector{one, other}));
    PlayerProfile::SaveGuestAccountData(renewed, one);
    EXPECT_EQ(PlayerProfile::LoadGuests(), (std::vector{renewed, other}));
    EXPECT_EQ(std::filesystem::status(engine::Files::Persistent()).permissions(), std::filesystem::perms::owner_all)
        << "other users of this machine can read the passwords";
}

TEST(PlayerProfile, KeepsTheFileOfGuestsWhileItCannotBeRead)
{
    TestGame game;
    const std::string file = engine::Files::Persistent("guest");
    AccountData guest{.type = GameProto::PLATFORM_TYPE_GUEST_ANDRIOD, .account = "player1", .password = "a"};
    // Reading the beginning of the first is an I/O error. The second, a link to itself, cannot even be looked at.
    for (const std::string& target : {std::string("/proc/self/mem"), file}) {
        engine::Files::Delete(file);
        std::filesystem::create_symlink(target, file);
        EXPECT_TRUE(PlayerProfile::SaveGuestAccountData(guest, {}));
        PlayerProfile::LoadDesktopAccount();
        PlayerProfile::ClearAccountData();
        EXPECT_TRUE(std::filesystem::is_symlink(file)) << target;
        EXPECT_EQ(PlayerProfile::LoadGuests(), std::vector{guest});
    }
}

TEST(PlayerProfile, AllowsThreeMythicRewardsADay)
{
    TestGame game;
    constexpr int32_t day = 24 * 60 * 60;
    auto setDay = [](double days) { NetAPI::TakeServerTime(std::to_string(int64_t((20000 + days) * day) * 1000)); };
    setDay(0);
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(PlayerProfile::CanGetEicpRewards());
        PlayerProfile::AddChapterGetDiamondBuyRawaredCount();
        game.Step(2);
    }
    EXPECT_FALSE(PlayerProfile::CanGetEicpRewards());
    setDay(0.9);
    EXPECT_FALSE(PlayerProfile::CanGetEicpRewards());
    setDay(1.1);  // the period began a day before the first reward and lasts two days
    EXPECT_TRUE(PlayerProfile::CanGetEicpRewards());
}

TEST(PlayerProfile, ReturnsEachSectionOfCombatPowerOnce)
{
    TestGame game;
    const std::pair<int32_t, int32_t> values[] = {{0, -1},    {100, 500},       {900, -1},   {2600, 2500},
                                                  {2400, -1}, {150000, 100000}, {200000, -1}};
    for (auto [value, section] : values) {
        EXPECT_EQ(PlayerProfile::CombatPowerValueSectionChange(value), section) << value;
    }
}
