#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace GameProto {
enum Platform_type : int;
}
struct ProductIdData;

// How players of a channel log in. ByItself: the channel asks them how; ThroughGame: the game offers outside platforms;
// GuestsToo: the game also offers to play as a guest.
enum class ChannelLogin { ByItself, ThroughGame, GuestsToo };
enum class ThirdPartyAuthorizationPurpose { RegisterOrLogin, Bind, UpdateURL };

// What only the device's own system can do for the game: signing in with outside platforms, the store, notifications,
// and reports to these platforms. Results that take time arrive through ZendraNativeCallGame::Call, in a later frame.
// On a desktop DesktopNative simulates all this, except for notifications, which are real but end with the game.
class ZendraGameCallNative {
public:
    // ---- the channel: the store or platform from which the player has the game
    static GameProto::Platform_type GetChannelID();  // the same for the whole run
    static ChannelLogin GetChannelLoginType();
    static bool UseChannelAntiAddictionAndRealName();

    // ---- outside accounts
    // The answer is either ThirdpartyAuthorizeSucceed or ThirdpartyAuthorizeFailed.
    static void ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose purpose, GameProto::Platform_type type);
    static bool CanAutoLogin(const std::string& platformUID);  // without asking the player again
    static void CreateRole(const std::string& uid, const std::string& name);
    static void Logout();

    // ---- the store
    // The answer to EnterGame and to RestorePurchase is CheckUnFinishedTickets or HasZeroUnFinishedPurchase.
    static void EnterGame(int32_t uid, int32_t level, const std::string& playerName, const std::string& serverHost,
                          const std::string& allProductIdentifier, bool isSandbox);
    static void RestorePurchase();
    // The answer is SendVerifyDataToServerSucceed, SendVerifyDataToServerFailed or PurchaseFailed.
    static void Purchase(const std::string& ticketId, const std::string& productIdentifier,
                         const std::string& productDetailInfo);
    // Sends the receipt of a paid ticket again. The answer is SendVerifyDataToServerSucceed or ...Failed.
    static void ContinueTicket(const std::string& ticketId);
    static void DeleteTicket(const std::string& ticketId);  // once the game server has finished the ticket
    static bool IsRateEnabled();
    static void GoToRate();

    // ---- the device
    static bool ShowNativeQuitDialog();  // false when the device has none, and leaves the key to the game
    // Shows a notice so many seconds from now. If the machine sleeps then, the notice comes afterwards, but never comes
    // if it would be later than `latest` seconds from now.
    static void AddLocalNotication(const std::string& content, int32_t seconds, int32_t latest = INT32_MAX);
    static void CancelLocalNotications();
    static std::string GetPushToken();
    static std::string GetCountryShortName();
    static std::string GetDeviceLanguage();
    static std::string GetDeviceInfo();  // model-system
    static std::string GetOAID();
    static std::string GetIMEIId();
    static std::string GetEquipmentTag();

    // ---- reports
    static void EventRegister(GameProto::Platform_type platform, bool isSuccess);
    static void EventLogin(GameProto::Platform_type platform, bool isSuccess);
    static void EventSetUserId(int32_t uid);
    static void EventPurchase(const ProductIdData& product, const std::string& itemType, bool isSuccess);
    static void EventUserLevelUpgrade(int32_t level);
    static void EventCompleteTutorial(const std::string& tutorialName);
    static void EventTouTiaoCustomizeEvent(const std::string& eventName, const std::string& paramName,
                                           const std::string& paramValue);
};
