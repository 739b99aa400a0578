#include "game/account/LoginUIModel.h"

#include <network.pb.h>

#include "engine/assets/Settings.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/desktop/Device.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/account/MinorNotes.h"
#include "game/account/panels/RealNameUICtrl.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/boot/GameControl.h"
#include "game/boot/GameMgr.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/PlayerData.h"
#include "game/core/Timer.h"
#include "game/core/TimerMgr.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/profile/UserInforModel.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/proto/Codec.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/dialogs/InformUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Device, engine::Random;
using namespace GameProto;

namespace {

void StoredReportsArrived();

struct State : Owner {
    ActionAfterConnected actionAfterConnectedType = ActionAfterConnected::None;
    LoadingSliderTextType loadingSliderTextType = LoadingSliderTextType::None;
    bool isFirstLogin = true;
    bool isRegisterLogin = false;  // this login is a new player's
    int32_t lastPlayer = 0;        // id of the player who was logged in last
    int32_t unnamedUser = 0;       // id of a new player who has not chosen a name yet
    bool isSecondTry = false;      // the server did not know the last player, and is asked about him once more
    std::vector<std::pair<AccountData, Login_status>> refused;  // accounts refused since the last login, and why
    bool isRegisterLoginFirstLoadBaseCamp = false;              // a new player's island is being loaded
    std::string registerVersion;  // the version of the game with which the account was created
    Request binding;

    State() { NetMgr::Event_AllCacheDataSended().Add(this, StoredReportsArrived); }
};
PerGame<State> S;

// The server has received all reports. After a short break the player continues on the island as it is; otherwise, or
// when the server's copy may differ, the game is loaded.
void ContinueOrLoadGame()
{
    State& s = S();
    if (s.unnamedUser && s.unnamedUser == UserAccount().userID) return;  // the player is still choosing a name
    if (NetMgr::NeedsReload()) GameMgr::StopReconnecting();
    if (!GameMgr::IsAutoReconnecting()) return LoginUIModel::StartLoadGameData();
    UIMgr::HideUI(UIDef::AutoReconnectUI);
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::NormalPlayGaming);
    LoadGameDataMgr::RefreshAfterReconnect();
}

// The save index is the number of the last report that the server has applied. The same answer brings what may have
// changed while the player was away, such as his trophies.
void RequestSaveIndex(void (*arrived)(const Login_data& reply))
{
    NetMgr::Send(NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, nullptr,
                 [arrived](int32_t, const NetMgr::Message* message, bool) {
                     const auto* reply = dynamic_cast<const Login_data*>(message);
                     reply ? arrived(*reply) : NetMgr::CloseConnect("the save index cannot be read");
                 });
}

// The server has received the stored reports. The data that came with the save index does not include them, so it is
// requested again.
void StoredReportsArrived()
{
    auto purpose = S().actionAfterConnectedType;
    // A new player's game is loaded when he has chosen a name.
    if (purpose == ActionAfterConnected::RegistGuestAccount) return;
    if (purpose == ActionAfterConnected::RegistThirdpartyAccount) return;
    RequestSaveIndex([](const Login_data& reply) {
        LoadGameDataMgr::LoadServerEveryUpdateGameData(reply);
        ContinueOrLoadGame();
    });
}

void ConnectFor(ActionAfterConnected action)
{
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::BeforeLogin);
    S().actionAfterConnectedType = action;
    GameMgr::ConnectGameServer();
}

constexpr int32_t serverIsBusy = 20400009;  // id of a text
constexpr int32_t withoutPrice = 0;         // for PlayerModel::ModifyName
constexpr float tabletDiagonal = 7;         // inches

Platform_type GuestType()
{
    return Device::ScreenSize().Length() / Device::Get().density >= tabletDiagonal ? PLATFORM_TYPE_GUEST_PAD
                                                                                   : PLATFORM_TYPE_GUEST_ANDRIOD;
}

Login_event DescribeDevice()
{
    Login_event event;
    event.set_version(Device::Get().gameVersion);
    event.set_remarks(ZendraGameCallNative::GetDeviceInfo());
    event.set_equipment(ZendraGameCallNative::GetEquipmentTag());
    event.set_tunnel(GameControl::TunnelID());
    event.set_imei(ZendraGameCallNative::GetIMEIId());
    event.set_oaid(ZendraGameCallNative::GetOAID());
    event.set_test_pack(GameConfig::Get().IsSandbox());
    return event;
}

std::string ErrorText(const Login_response& reply)
{
    static constexpr std::pair<Login_status, int32_t> texts[] = {
        {LOGIN_STATUS_ACCOUNT_PASSWROD_ERR, Words::WrongPassword},
        {LOGIN_STATUS_SERVER_TIMER_OUT, serverIsBusy},
        {LOGIN_STATUS_STRING_ERR, 20400007},
        {LOGIN_STATUS_BIND_IMFORMATION_ERR, 20500006},
        {LOGIN_STATUS_BIND_ERR, 20500007},
        {LOGIN_STATUS_ERROR_PLATFORM, 20600010},
    };
    static constexpr std::pair<Banned_code, int32_t> bans[] = {
        {STATUS_CODE_BANNED, 20300005},
        {STATUS_CODE_BANNED_SPAM, 20300006},
        {STATUS_CODE_DATA_LOCK, 20300015},
        {STATUS_CODE_BANNED_CHEAT, 20300016},
    };
    for (auto [status, text] : texts) {
        if (reply.status() == status) return L10NMgr::GetText(text);
    }
    for (auto [ban, text] : bans) {
        if (reply.status() == LOGIN_STATUS_ERROR_STATUS && reply.error_code() == ban) return L10NMgr::GetText(text);
    }
    return Codec::ShortName(Login_status_descriptor(), reply.status());
}

void ShowFailure(const std::string& text)
{
    GameMgr::StopReconnecting();
    S().isFirstLogin = true;  // another player may log in next
    LoginUIModel::LeaveServer();
    if (auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI)) {
        panel->SetDetail("", text, LoginUIModel::LoginErrorConfirmCallback);
    }
}

// The name stays, because the server does not send it with this answer. False when the account could not be stored.
bool UpdateUserAccountInfoExceptName(const Login_response& reply)
{
    AccountData& account = UserAccount();
    const AccountData before = account;
    account.userID = int32_t(reply.user_id());
    account.type = reply.type();
    account.account = reply.account();
    account.password = reply.password();
    account.platformUID = reply.platform_uid();
    account.version = Device::Get().gameVersion;
    account.remarks = ZendraGameCallNative::GetDeviceInfo();
    account.Birthday = reply.birthdate();
    account.MothlyRecharge = int32_t(reply.month_recharge());
    if (before.type == PLATFORM_TYPE_ACCOUNT) PlayerProfile::SaveTypedAccount(account.account);
    // Earlier versions did not store the id of this desktop's account. A typed account may belong to another desktop.
    if (account.platformUID.starts_with("desktop-") && !PlayerProfile::HasKey(PlayerProfile::KeyDesktopAccount)) {
        PlayerProfile::SaveStringValue(PlayerProfile::KeyDesktopAccount, account.platformUID);
    }
    bool isKept = PlayerProfile::SaveGuestAccountData(account, before);
    AnalyticsModel::RecordLoadCount(account.type);
    LoginUIModel::Event_GetAccountData().Raise(account);
    return isKept;
}

// Whether the server does not know the account. Another server may have created it.
bool IsUnknown(Login_status refusal)
{
    return refusal == LOGIN_STATUS_ACCOUNT_PASSWROD_ERR || refusal == LOGIN_STATUS_ERROR_ACCOUNT;
}

// Whether the server would refuse the account again if it were asked at once.
bool IsFinal(Login_status refusal)
{
    return IsUnknown(refusal) || refusal == LOGIN_STATUS_ERROR_PLATFORM || refusal == LOGIN_STATUS_ERROR_STATUS;
}

bool WasRefused(const AccountData& account, bool (*why)(Login_status))
{
    return std::ranges::any_of(S().refused, [&](const auto& refused) {
        const auto& [who, status] = refused;
        // A banned outside account is recognised by its id alone, whatever name and password were sent with it.
        bool isBanned = status == LOGIN_STATUS_ERROR_STATUS && !account.platformUID.empty();
        bool isSame = isBanned || (account.account == who.account && account.password == who.password);
        return isSame && account.platformUID == who.platformUID && why(status);
    });
}

// Drops an account that the server has refused: if the game went on trying it, nobody else could play on this device.
std::optional<AccountData> UnlessRefused(std::optional<AccountData> account)
{
    return account && WasRefused(*account, IsFinal) ? std::nullopt : std::move(account);
}

// The first guest of this device whom this server knows. A guest who is banned or locked out counts too, because he may
// be let in again one day.
std::optional<AccountData> KnownGuest()
{
    for (const AccountData& guest : PlayerProfile::LoadGuests()) {
        if (!WasRefused(guest, IsUnknown)) return guest;
    }
    return {};
}

void ReportRegistration(Platform_type type)
{
    const bool isFromOutside = type >= PLATFORM_TYPE_FACEBOOK;  // guests have smaller numbers
    if (isFromOutside && !PlayerProfile::LoadFristEnterLoginIn()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_ENTER_LOGININ);
        PlayerProfile::SaveFristEnterLoginIn(1);
    }
    if (isFromOutside) UserInforModel::RecordThirdPartyAccountRegister();
    AttributionModel::SendAttributionEventRepeat(AttributionEvent::Registered);
    ZendraGameCallNative::EventRegister(type, true);
    Timer::AddDelayFunc(
        2, [type] { AnalyticsModel::UserDefineEvent(SelfEvent::Registration_Success, Codec::ShortName(type)); });
}

// Drops the game that an earlier player with the same number has left on this device.
void ForgetEarlierPlayer(int32_t player)
{
    LocalCache::PutAside(player);
    PlayerData::SetUserID(player);  // PlayerProfile uses the settings of this player
    for (const LevelData* chapter : TableDataMgr::GetAllLevelDatas()) {
        engine::Settings::Delete(PlayerProfile::KeyOrdinaryChapterCacheData(chapter->id));
    }
    PlayerProfile::SaveLevelTask("");
    PlayerProfile::DeleteMajorfestivalData();
}

bool MayRegister() { return S().actionAfterConnectedType != ActionAfterConnected::GuestAccountLogin; }
bool MayLogIn() { return S().actionAfterConnectedType != ActionAfterConnected::RegistGuestAccount; }

// The server has refused the present account, but may know another guest of this device.
void TryOtherGuestOrShowFailure(const Login_response& reply)
{
    State& s = S();
    // When the server does not know the player who was logged in last, it is asked once more, after the player has read
    // the error.
    bool wasKnown = GameMgr::IsAutoReconnecting() || (s.lastPlayer && UserAccount().userID == s.lastPlayer);
    bool triesAgain = IsUnknown(reply.status()) && wasKnown && !std::exchange(s.isSecondTry, true);
    if (!triesAgain) s.refused.emplace_back(UserAccount(), reply.status());
    bool triesOthers = UserAccount().IsGuest() && IsUnknown(reply.status()) && !triesAgain;
    if (triesOthers && KnownGuest()) return LoginUIModel::PlayAsGuest();
    if (MayRegister()) ZendraGameCallNative::EventRegister(reply.type(), false);
    if (MayLogIn()) ZendraGameCallNative::EventLogin(reply.type(), false);
    ShowFailure(LoginUIModel::ErrorStatus(reply));
}

// The answer to every kind of login and registration.
void LoginAnswered(int32_t, const NetMgr::Message* message, bool)
{
    const auto* reply = dynamic_cast<const Login_response*>(message);
    if (!reply) return NetMgr::CloseConnect("the login's answer cannot be read");
    bool isNew = MayRegister() && reply->status() == LOGIN_STATUS_REGISTER_SUCCESS;
    bool isKnown = MayLogIn() && reply->status() == LOGIN_STATUS_LOGIN_SUCCESS;
    if (!isNew && !isKnown) return TryOtherGuestOrShowFailure(*reply);
    if (!reply->user_id()) {
        AnalyticsModel::UserErrorEvent(SelfEvent::GAME_CLICENT_RUN_EX,
                                       "登陆成功服务端回复UserId=0," + Codec::ToJson(*reply, Codec::Json::Log));
        return ShowFailure(L10NMgr::GetText(serverIsBusy));
    }
    State& s = S();
    bool isGuest = s.actionAfterConnectedType != ActionAfterConnected::ThirdpartyAccountLogin;
    s.refused.clear();
    s.isSecondTry = false;
    s.registerVersion = reply->register_version();
    const int32_t player = int32_t(reply->user_id());
    // Numbers are unique only within one server. So the player who used this number here last may be another one.
    const auto last = PlayerProfile::LoadGuestAccountData();
    bool isOtherGuest = isGuest && last && last->userID == player && last->password != UserAccount().password;
    const bool isOther = isNew || isOtherGuest;
    // If the account was used on another device meanwhile, the island and the stored reports on this one are outdated.
    const bool isOutdated = isOther || !reply->is_same_equipment();
    if (isOutdated) GameMgr::StopReconnecting();
    if (std::exchange(s.lastPlayer, player) != player || isOther) engine::Game::ChangePlayer();
    if (isOutdated) NetMgr::ClearAllMessages(player);
    if (isOther) ForgetEarlierPlayer(player);
    if (isNew) {
        ReportRegistration(reply->type());
        PlayerData::SetUserName("");  // otherwise ModifyName would skip a name that the last player had too
        s.unnamedUser = player;
    }
    // The device's system is told the id of new players and of outside accounts, and each login except the first one of
    // an outside account.
    if (isNew || !isGuest) ZendraGameCallNative::EventSetUserId(player);
    if (!isNew || isGuest) ZendraGameCallNative::EventLogin(reply->type(), true);
    s.isRegisterLogin = player == s.unnamedUser;
    if (s.isRegisterLogin && UserAccount().UserName.empty()) UserAccount().UserName = LoginUIModel::GetRandomName();
    if (isGuest) PlayerProfile::DeleteKey(PlayerProfile::KeyThirdpartyAccount);  // an earlier player's account
    bool isKept = UpdateUserAccountInfoExceptName(*reply);
    // Without the stored account a new guest could never return to his island.
    constexpr int32_t noRoomForAccount = 30700017;
    if (isGuest && s.isRegisterLogin && !isKept) return ShowFailure(L10NMgr::GetText(noRoomForAccount));
    LoginUIModel::RequestMsgID();
}

void SaveIndexArrived(const Login_data& reply)
{
    State& s = S();
    Debug::Log("", "Login", Format("GetMsgID:{0}", reply.data_save_index()));
    NetMgr::InitCache(UserAccount().userID, int32_t(reply.data_save_index()));
    LoadGameDataMgr::LoadServerEveryUpdateGameData(reply);
    if (s.isRegisterLogin) {
        PlayerModel::ModifyName(UserAccount().UserName, withoutPrice);
        ZendraGameCallNative::CreateRole(Format("{0}", UserAccount().userID), UserAccount().UserName);
        AnalyticsModel::UserDefineEvent(SelfEvent::LOADING_PANEL);
        LoginUIModel::Event_RegisterSucceed().Raise();  // the player chooses a name first
        return;
    }
    // The player continues only when the server has received all stored reports: until then its replies would be
    // outdated.
    if (NetMgr::NeedsReload()) GameMgr::StopReconnecting();
    if (NetMgr::IsAllCachedDataSended()) ContinueOrLoadGame();
}

}  // namespace

bool LoginUIModel::IsThirdpartyAccount() { return !UserAccount().IsGuest(); }
ActionAfterConnected LoginUIModel::ActionAfterConnectedType() { return S().actionAfterConnectedType; }
void LoginUIModel::SetActionAfterConnectedType(ActionAfterConnected action) { S().actionAfterConnectedType = action; }
bool LoginUIModel::IsFirstLogin() { return S().isFirstLogin; }
void LoginUIModel::SetIsFirstLogin(bool is) { S().isFirstLogin = is; }
bool LoginUIModel::EqualRegisterVersion(std::string_view version)
{
    return S().registerVersion == (version.empty() ? Device::Get().gameVersion : version);
}

void LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType step)
{
    S().loadingSliderTextType = step;
    Event_ChangeLoadingSliderTextType().Raise(step);
}
LoadingSliderTextType LoginUIModel::CurrentLoadingSliderTextType() { return S().loadingSliderTextType; }

void LoginUIModel::Initialize()
{
    State& s = S();
    // A new player whose connection broke plays under the name that the game has proposed, if the server was told.
    if (!PlayerData::UserName().empty()) s.unnamedUser = 0;
    std::optional<AccountData> outside = UnlessRefused(PlayerProfile::LoadThirdpartyAccount());
    if (outside && ZendraGameCallNative::CanAutoLogin(outside->platformUID)) {
        UserAccount() = *outside;
        return ConnectFor(ActionAfterConnected::ThirdpartyAccountLogin);
    }
    std::optional<AccountData> guest = outside ? std::nullopt : PlayerProfile::LoadGuestAccountData();
    bool isTyped = guest && guest->account == PlayerProfile::LoadTypedAccount();
    bool anyGuestWillDo = guest && guest->IsGuest() && !isTyped && !s.lastPlayer;
    if (anyGuestWillDo) guest = KnownGuest();  // this server may know another guest of this device
    guest = UnlessRefused(std::move(guest));
    UserAccount() = guest.value_or(AccountData{});
    if (guest) ConnectFor(ActionAfterConnected::GuestAccountLogin);
    if (Event_FirstLogin().Empty()) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::LOGIN_PANEL);
    Event_FirstLogin().Raise();  // the title screen ignores it while an account is being logged in
}

// ---- logging in

void LoginUIModel::PlayAsGuest()
{
    std::optional<AccountData> known = KnownGuest();
    UserAccount() = known.value_or(AccountData{});
    ConnectFor(known ? ActionAfterConnected::GuestAccountLogin : ActionAfterConnected::RegistGuestAccount);
}

bool LoginUIModel::HasGuestIsland()
{
    std::optional<AccountData> known = KnownGuest();
    return known && known->userID != S().unnamedUser;
}

void LoginUIModel::LogInWith(const std::string& account, const std::string& password)
{
    AccountData& user = UserAccount() = {};
    user.type = PLATFORM_TYPE_ACCOUNT;
    user.account = account;
    user.password = password;
    ConnectFor(ActionAfterConnected::GuestAccountLogin);
}

void LoginUIModel::LeaveServer()
{
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoginFailed);
    NetMgr::CloseConnect("LoginFailed");
}

void LoginUIModel::RegisterGuestAccount()
{
    Login_event event = DescribeDevice();
    event.set_type(GuestType());
    event.set_time(uint64_t(TimerMgr::GetSeconds()));
    event.set_country(ZendraGameCallNative::GetCountryShortName());
    NetMgr::Send(NetAPIDef::eCTS_LOGIN_GUEST_REGISTER, &event, LoginAnswered);
}

void LoginUIModel::GuestAccountLogin()
{
    Login_event event = DescribeDevice();
    event.set_type(PLATFORM_TYPE_ACCOUNT);
    event.set_account(UserAccount().account);
    event.set_password(UserAccount().password);
    NetMgr::Send(NetAPIDef::eCTS_LOGIN_LOGIN, &event, LoginAnswered);
}

// The server creates the account if it does not exist yet.
void LoginUIModel::ThirdpartyAccountLogin()
{
    Login_event event = DescribeDevice();
    event.set_type(UserAccount().type);
    event.set_platform(UserAccount().platformUID);
    event.set_url(UserAccount().thirdPartyAvatar);
    event.set_country(ZendraGameCallNative::GetCountryShortName());
    NetMgr::Send(NetAPIDef::eCTS_LOGIN_CHECK, &event, LoginAnswered);
}

// ---- accounts of outside platforms

void LoginUIModel::ThirdPartyAuthorizationCallBack(ThirdPartyAuthorizationPurpose purpose, Platform_type type,
                                                   const ThirdpartyAuthorizeData& who)
{
    if (purpose == ThirdPartyAuthorizationPurpose::Bind) return BindThirdparty(type, who);
    AccountData& account = UserAccount();
    account.account = account.password = "";  // a guest's name and password; PlayerProfile::LoadGuests still has them
    if (!who.name.empty()) account.UserName = who.name;
    account.thirdPartyAvatar = who.url;
    account.type = type;
    account.platformUID = who.id;
    PlayerProfile::ClearAccountData();
    PlayerProfile::SaveThirdpartyAccount(account);
    ConnectFor(ActionAfterConnected::ThirdpartyAccountLogin);
}

void LoginUIModel::BindThirdparty(Platform_type type, const ThirdpartyAuthorizeData& who)
{
    Login_bind_event event;
    event.set_account(UserAccount().account);
    event.set_type(type);
    event.set_platform_uid(who.id);
    event.set_icon_url(who.url);
    auto answered = [type, who](const Login_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) return;
        if (reply.status() != LOGIN_STATUS_BIND_SUCCESS) {
            if (auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI)) {
                panel->SetEventTemplateOverDetail("", ErrorText(reply), {});
            }
            return;
        }
        AccountData& account = UserAccount();
        account.type = type;
        account.platformUID = who.id;
        account.thirdPartyAvatar = who.url;
        account.UserName = who.name.empty() ? PlayerData::UserName() : who.name;
        PlayerModel::ModifyName(account.UserName, withoutPrice);
        if (!who.url.empty()) PlayerModel::ModifyAvatarUrl(who.url);
        PlayerProfile::ClearAccountData();
        PlayerProfile::SaveGuestAccountData(account, account);
        S().registerVersion = reply.register_version();
        Event_BindThirdpartySucceed().Raise(type);
        UserInforModel::Event_RefreshAvatarList().Raise();
    };
    if (!S().binding.Send(&S(), NetAPIDef::eCTS_LOGIN_BIND, &event, answered)) {
        Debug::Log("绑定消息已经发送！！ 未收到服务器回复？");
    }
}

void LoginUIModel::RequestMsgID()
{
    bool skipCheck = ZendraGameCallNative::UseChannelAntiAddictionAndRealName();
    bool certified = skipCheck || AntiAddictionMgr::VerifyBirthday(UserAccount().Birthday);
    AntiAddictionMgr::Initialize(certified, skipCheck);
    if (certified || MinorNotes::LoadExperienceTime() < AntiAddictionMgr::ExperienceTime) return SendRequestMsgId();
    if (auto* form = RealNameUICtrl::Demand()) form->SetCerifySuccessCallback(SendRequestMsgId);
}

void LoginUIModel::SendRequestMsgId()
{
    ChangeLoadingSliderTextType(LoadingSliderTextType::FetchMessageID);
    RequestSaveIndex(SaveIndexArrived);
}

void LoginUIModel::EnterGameAs(const std::string& name)
{
    UserAccount().UserName = name;
    PlayerModel::ModifyName(name, withoutPrice);
    StartLoadGameData();
    ChangeLoadingSliderTextType(LoadingSliderTextType::Logining);
}

void LoginUIModel::StartLoadGameData()
{
    S().unnamedUser = 0;
    Event_StartLoadGameData().Raise(UserAccount().userID);
}

void LoginUIModel::StartGame()
{
    ChangeLoadingSliderTextType(LoadingSliderTextType::LoadingGameData);
    // The program may have ended before a new player's first name was reported.
    if (PlayerData::UserName().empty()) PlayerModel::ModifyName(GetRandomName(), withoutPrice);
    if (ChapterModel::PriorityLoadChapter()) return ChapterModel::ChapterBeforeTheGameStartsToContinue();
    if (!PlayerProfile::LoadFristLoadBaseCamp()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_LOAD_BASE_CAMP);
        PlayerProfile::SaveFristLoadBaseCamp(1);  // 2 when the island has been loaded
    }
    if (S().isRegisterLogin) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Register_Success_And_Start_Loading_BaseCamp);
        S().isRegisterLoginFirstLoadBaseCamp = true;
    }
    // The main screen loads the island when it opens. When the game's data is loaded again, the main screen is still
    // open.
    if (!UIMgr::IsOpen(UIDef::MainUI)) {
        UIMgr::ShowUI(UIDef::MainUI);
        // Panels that the player is reading at the title screen, or has to answer, stay in front of the main screen.
        for (std::string_view panel :
             {UIDef::InGameAnnouncementUI, UIDef::UnderageTipUI, UIDef::AntiAddictionUI, UIDef::QuitGameUI})
            if (UIMgr::IsOpen(panel)) UIMgr::ShowUI(panel);
        return;
    }
    UIMgr::SetActive(UIDef::MainUI, true, false);
    MapMgr::OpenBaseCamp();
}

void LoginUIModel::ReportIslandLoaded()
{
    if (PlayerProfile::LoadFristLoadBaseCamp() == 1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FIRST_END_BASECAMP_LOAD_INTERFACE);
        PlayerProfile::SaveFristLoadBaseCamp(2);
    }
    if (std::exchange(S().isRegisterLoginFirstLoadBaseCamp, false)) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Register_Success_And_Loading_BaseCamp_Completed);
    }
}

void LoginUIModel::LoginErrorConfirmCallback() { GameControl::RequestGameControl(); }

void LoginUIModel::SignOut()
{
    GameMgr::EndGame();
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::SignOut);
    NetMgr::CloseConnect("SignOut");
    Event_SignedOut().Raise();
    PlayerData::SetUserID(0);
    UserAccount() = {};
    S().isFirstLogin = true;  // another player may log in next
}

// ---- texts

std::string LoginUIModel::ErrorStatus(const Login_response& reply)
{
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoginFailed);
    return ErrorText(reply);
}

std::string LoginUIModel::GetRandomName()
{
    const bool isChinese = L10NMgr::GetGameLanguageType() == LanguageTypeEnum::Chinese;
    std::vector<std::string> first, last;
    for (const RandomNameData* row : TableDataMgr::GetAllRandomNameDatas()) {
        if ((row->type == RandomNameData::English) == isChinese) continue;
        if (!row->firstName.empty()) first.push_back(row->firstName);
        if (!row->lastName.empty()) last.push_back(row->lastName);
    }
    auto any = [](const std::vector<std::string>& names) {
        return names.empty() ? std::string() : names[size_t(Random::Shared().Int(0, int32_t(names.size())))];
    };
    return any(first) + " " + any(last);
}
