#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace GameProto {
enum Platform_type : int;
}
struct ProductIdData;

// Who asks players of a channel how they want to log in.
enum class ChannelLogin { ByItself, ThroughGame, GuestsToo };
enum class ThirdPartyAuthorizationPurpose { RegisterOrLogin, Bind, UpdateURL };

// What only the device's own system can do for the game: signing in with outside platforms, the store, notices, and
// reports to whoever runs them. What takes time is answered through ZendraNativeCallGame, in a later frame. A desktop
// has none of this; DesktopNative plays its part there.
class ZendraGameCallNative {
public:
    // ---- the channel that has brought the game to this device
    static GameProto::Platform_type GetChannelID();  // the same for the whole run
    static ChannelLogin GetChannelLoginType();
    static bool UseChannelAntiAddictionAndRealName();

    // ---- outside accounts
    // Ends in exactly one of ThirdpartyAuthorizeSucceed and ThirdpartyAuthorizeFailed.
    static void ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose purpose, GameProto::Platform_type type);
    static bool CanAutoLogin(const std::string& platformUID);  // without asking the player again
    static void CreateRole(const std::string& uid, const std::string& name);
    static void Logout();

    // ---- the store
    // Each of these two ends in CheckUnFinishedTickets or HasZeroUnFinishedPurchase.
    static void EnterGame(int32_t uid, int32_t level, const std::string& playerName, const std::string& serverHost,
                          const std::string& allProductIdentifier, bool isSandbox);
    static void RestorePurchase();
    // Ends in SendVerifyDataToServerSucceed, SendVerifyDataToServerFailed or PurchaseFailed.
    static void Purchase(const std::string& ticketId, const std::string& productIdentifier,
                         const std::string& productDetailInfo);
    static void ContinueTicket(const std::string& ticketId);  // ends in one of the first two of them
    static void DeleteTicket(const std::string& ticketId);    // the game server is done with it
    static bool IsRateEnabled();
    static void GoToRate();

    // ---- the device
    static bool ShowNativeQuitDialog();  // false: the game has to ask by itself
    static void AddLocalNotication(const std::string& content, int32_t seconds);  // from now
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
