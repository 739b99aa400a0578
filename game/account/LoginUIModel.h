#pragma once
#include <string>
#include <string_view>

#include "engine/core/Event.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/storage/AccountData.h"

namespace GameProto {
class Login_response;
}

// What to send once there is a connection.
enum class ActionAfterConnected {
    None,
    RegistGuestAccount,
    RegistThirdpartyAccount,
    GuestAccountLogin,
    ThirdpartyAccountLogin,
};

// The steps that the loading bar names.
enum class LoadingSliderTextType {
    None,
    RequestVersionControl,
    RequestAnnouncement,
    DownloadingVerifyInfo,
    Verifying,
    DownloadingHotPatch,
    ConnectingGameSever,
    FetchTimestamp,
    Logining,
    FetchMessageID,
    FetchGameDataFromServer,
    LoadingGameData,
};

// Logs the player in once there is a connection: registers a new guest, or logs in with a stored, typed or outside
// account. Then it asks the server for the number of the last report that it has applied, and starts loading the game.
class LoginUIModel {
public:
    static void Initialize();  // begins to log in with the stored account, if there is one

    static void PlayAsGuest();     // logs in the guest whom this device knows, or registers a new one
    static bool HasGuestIsland();  // whether PlayAsGuest leads back to an island
    static void LogInWith(const std::string& account, const std::string& password);
    static void LeaveServer();  // closes the connection, so that the player can log in in another way

    static void RegisterGuestAccount();
    static void GuestAccountLogin();
    static void ThirdpartyAccountLogin();
    static void ThirdPartyAuthorizationCallBack(ThirdPartyAuthorizationPurpose purpose, GameProto::Platform_type type,
                                                const ThirdpartyAuthorizeData& who);
    // Links an outside account to the guest's account. From then on the guest can log in with it.
    static void BindThirdparty(GameProto::Platform_type type, const ThirdpartyAuthorizeData& who);
    static void RequestMsgID();      // calls SendRequestMsgId as soon as the rules for minors let the player in
    static void SendRequestMsgId();  // asks for the number of the last report that the server has applied
    static void EnterGameAs(const std::string& name);  // for a new player, who has just chosen his name
    static void StartLoadGameData();
    static void StartGame();
    static void ReportIslandLoaded();  // tells AnalyticsModel that a new player's island has been loaded

    static AccountData& UserAccount() { return ::UserAccount(); }
    static bool IsThirdpartyAccount();  // false for guests, who cannot log in from another device
    static ActionAfterConnected ActionAfterConnectedType();
    static void SetActionAfterConnectedType(ActionAfterConnected action);
    static bool IsFirstLogin();  // true until the player's island has been loaded
    static void SetIsFirstLogin(bool is);
    // Whether the account was created with this version of the game; without an argument, with the present one.
    static bool EqualRegisterVersion(std::string_view version = {});

    static void ChangeLoadingSliderTextType(LoadingSliderTextType step);
    static LoadingSliderTextType CurrentLoadingSliderTextType();

    // Raised when the game cannot log in with a stored outside account. The player may have to choose how to log in.
    static inline engine::GameEvent<> Event_FirstLogin;
    static inline engine::GameEvent<LoadingSliderTextType> Event_ChangeLoadingSliderTextType;
    static inline engine::GameEvent<int32_t> Event_StartLoadGameData;
    static inline engine::GameEvent<> Event_RegisterSucceed;
    static inline engine::GameEvent<> Event_SignedOut;
    static inline engine::GameEvent<const AccountData&> Event_GetAccountData;
    static inline engine::GameEvent<GameProto::Platform_type> Event_BindThirdpartySucceed;

    // Returns a text for the player, and tells NetMgr that the login has failed.
    static std::string ErrorStatus(const GameProto::Login_response& reply);
    static std::string GetRandomName();
    static void LoginErrorConfirmCallback();

    static void SignOut();  // returns to the title screen; the account stays stored
};
