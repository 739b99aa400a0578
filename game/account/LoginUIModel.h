#pragma once
#include <string>

#include "engine/core/Event.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/storage/AccountData.h"

namespace GameProto {
class Login_response;
}

// What is sent once the connection stands.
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

// Who has signed in with an outside platform.
struct ThirdpartyAuthorizeData {
    std::string id, url, name;  // the url leads to their picture
};
RECORD(ThirdpartyAuthorizeData, id, url, name)

// Carries the player from an open connection to the request for their game: registers this device as a guest or logs it
// in again, and has the server say up to which change it knows the game.
class LoginUIModel {
public:
    static void Initialize();  // with the stored account, if there is one

    static void PlayAsGuest();  // the one whom this device knows, or a new one
    static void LogInWith(const std::string& account, const std::string& password);
    static void LeaveServer();  // and log in in another way

    static void RegisterGuestAccount();
    static void GuestAccountLogin();
    static void ThirdpartyAccountLogin();
    static void ThirdPartyAuthorizationCallBack(ThirdPartyAuthorizationPurpose purpose, GameProto::Platform_type type,
                                                const ThirdpartyAuthorizeData& who);
    // From then on a guest can come back by that platform.
    static void BindThirdparty(GameProto::Platform_type type, const ThirdpartyAuthorizeData& who);
    static void RequestMsgID();  // when the rules for minors let the player in
    static void SendRequestMsgId();
    static void StartLoadGameData();
    static void StartGame();
    static void ReportIslandStands();  // how far a new player has come

    static AccountData& UserAccount();
    static bool IsThirdpartyAccount();  // and no guest, who would not find the way back from another device
    static ActionAfterConnected ActionAfterConnectedType();
    static void SetActionAfterConnectedType(ActionAfterConnected action);
    static bool IsFirstLogin();  // until the player's island has been built
    static void SetIsFirstLogin(bool is);

    static void ChangeLoadingSliderTextType(LoadingSliderTextType step);
    static LoadingSliderTextType CurrentLoadingSliderTextType();

    static engine::Event<>& Event_FirstLogin();  // there is no account yet: the player chooses one
    static engine::Event<LoadingSliderTextType>& Event_ChangeLoadingSliderTextType();
    static engine::Event<int32_t>& Event_StartLoadGameData();
    static engine::Event<>& Event_RegisterSucceed();
    static engine::Event<>& Event_SignedOut();
    static engine::Event<const AccountData&>& Event_GetAccountData();
    static engine::Event<GameProto::Platform_type>& Event_BindThirdpartySucceed();

    static std::string ErrorStatus(const GameProto::Login_response& reply);  // as players read it
    static std::string GetRandomName();
    static void LoginErrorConfirmCallback();

    static void SignOut();  // leaves the island for the title; the account stays stored
};
