#include "game/account/panels/LoginUI.h"

#include <game_data.pb.h>

#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/ui/Layout.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/audio/SoundMgr.h"
#include "game/boot/ResUpdateMgr.h"
#include "game/core/SharedTexts.h"
#include "game/features/help/AnnouncementModel.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/GameServers.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

// A button in the look of an outside platform.
class ThirdpartyButton : public Component {
public:
    void Show(Platform_type platform);

    Button* FIELD(button);

private:
    Image *FIELD(buttonImage), *FIELD(buttonIcon);
    Label* FIELD(buttonText);
};
COMPONENT(ThirdpartyButton)

void ThirdpartyButton::Show(Platform_type platform)
{
    bool isApple = platform == PLATFORM_TYPE_APPLE, isQQ = platform == PLATFORM_TYPE_MYAPP_QQ;
    if (!isApple) {
        buttonImage->sprite = UISpriteAtlasMgr::LoadSprite(isQQ ? "login_button_guest" : "login_button_wechat");
        buttonImage->SetColor(Color::Hex(isQQ ? 0xFFFFFF : 0x41D100));
        buttonText->style = isQQ ? "blue" : "green";
    }
    buttonIcon->sprite = UISpriteAtlasMgr::LoadSprite(isApple ? "icon_apple" : isQQ ? "icon_qq" : "icon_wechat");
    constexpr int32_t wechat = 20300101, qq = 20300102, apple = 20300103;
    buttonText->SetText(isApple ? apple : isQQ ? qq : wechat);
}

// A button for each outside platform with which players can sign in on this device. The template may put other buttons
// before them.
class SignInButtons : public engine::Layout {
public:
    void Created() override;

    Event<Platform_type> Event_Chosen;
};
COMPONENT(SignInButtons)

namespace {

std::vector<Platform_type> Platforms()
{
    Platform_type channel = ZendraGameCallNative::GetChannelID();
    if (engine::Device::Get().system.starts_with("iOS")) return {PLATFORM_TYPE_APPLE, channel};
    if (channel == PLATFORM_TYPE_MYAPP) return {PLATFORM_TYPE_MYAPP_WECHAT, PLATFORM_TYPE_MYAPP_QQ};
    return {channel};
}

}  // namespace

void SignInButtons::Created()
{
    for (Platform_type platform : Platforms()) {
        auto* one = Templates::Make("ThirdpartyBtn", node)->Get<ThirdpartyButton>();
        one->Show(platform);
        one->button->click.Add(this, [this, platform] { Event_Chosen.Raise(platform); });
    }
}

// Offers guests to link an outside account, by which they find their island again on any device. The settings show
// this panel, too.
class BindTipPanel : public Component {
public:
    void Created() override;

private:
    Button* FIELD(closeButton);
    SignInButtons* FIELD(signInButtons);
};
COMPONENT(BindTipPanel)

void BindTipPanel::Created()
{
    auto close = [this] { node->SetActive(false); };
    closeButton->click.Add(this, close);
    LoginUIModel::Event_BindThirdpartySucceed().Add(this, [close](Platform_type) { close(); });
    signInButtons->Event_Chosen.Add(this, [](Platform_type platform) {
        bool isApple = platform == PLATFORM_TYPE_APPLE;
        AnalyticsModel::UserDefineEvent(isApple ? SelfEvent::APPLE_BIND : SelfEvent::THIRDPARTY_BIND);
        ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::Bind, platform);
    });
}

// Asks the player how to log in, when no account is stored or the last player has signed out: as a guest, or with an
// account of an outside platform.
class FirstLoginUI : public Component {
public:
    void Created() override;
    void Enabled() override;

    Button* FIELD(accountLoginBtn);
    bool isNew = true;  // false after a sign-out: then the buttons report no registrations

private:
    Button* FIELD(guestBtn);
    Label* FIELD(guestButtonText);
    SignInButtons* FIELD(signInButtons);
};
COMPONENT(FirstLoginUI)

void FirstLoginUI::Created()
{
    guestBtn->click.Add(this, [this] {
        if (isNew) AnalyticsModel::UserDefineEvent(SelfEvent::GUEST_REGISTRATION);
        LoginUIModel::PlayAsGuest();
    });
    signInButtons->Event_Chosen.Add(this, [this](Platform_type platform) {
        bool isApple = platform == PLATFORM_TYPE_APPLE;
        SelfEvent event = isApple ? SelfEvent::APPLE_REGISTRATION : SelfEvent::THIRDPARTY_REGISTRATION;
        if (isNew) AnalyticsModel::UserDefineEvent(event);
        ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::RegisterOrLogin, platform);
    });
}

// People who review the game for a store can always play as guests, or log in with a name and password of ours.
void FirstLoginUI::Enabled()
{
    bool isReview = GameServers::Get().RedirectToReview;
    accountLoginBtn->node->SetActive(isReview);
    guestBtn->node->SetActive(isReview || ZendraGameCallNative::GetChannelLoginType() == ChannelLogin::GuestsToo);
    constexpr int32_t playAsGuest = 20300003, myIsland = 20300106;
    guestButtonText->SetText(LoginUIModel::HasGuestIsland() ? myIsland : playAsGuest);
}

// Lets the player log in with the name and password of an account that the server has created.
class InputAccountPanel : public Component {
public:
    void Created() override { loginBtn->click.Add(this, &InputAccountPanel::OnLoginBtnClick); }
    void Enabled() override;

    Button* FIELD(backBtn);

private:
    void OnLoginBtnClick();

    Button* FIELD(loginBtn);
    InputField* FIELD(accountField);
    InputField* FIELD(passwordField);
};
COMPONENT(InputAccountPanel)

void InputAccountPanel::Enabled()
{
    accountField->SetText("");
    passwordField->SetText("");
}

void InputAccountPanel::OnLoginBtnClick()
{
    const std::string &account = accountField->Text(), &password = passwordField->Text();
    constexpr int32_t fillInBothFields = 20400011;
    if (account.empty() || password.empty()) return AnimMgr::PlayThirdLevelTip(fillInBothFields);
    if ((account + password).find(' ') != std::string::npos) {
        return AnimMgr::PlayThirdLevelTip(Words::WrongPassword);
    }
    LoginUIModel::LogInWith(account, password);
}

// Asks a new player for a name, and proposes one.
class GuestEnterGamePanel : public Component {
public:
    void Created() override;
    void Enabled() override;

    Button* FIELD(backBtn);

private:
    void OnStartBtnClick();

    Button* FIELD(randomNameBtn);
    Button* FIELD(startBtn);
    InputField* FIELD(inputName);
    Node* FIELD(accountInfo);  // shown only to people who review the game for a store
    Label* FIELD(accountValue);
    Label* FIELD(passwordValueText);
};
COMPONENT(GuestEnterGamePanel)

void GuestEnterGamePanel::Created()
{
    randomNameBtn->click.Add(this, [this] { inputName->Propose(LoginUIModel::GetRandomName()); });
    startBtn->click.Add(this, &GuestEnterGamePanel::OnStartBtnClick);
}

void GuestEnterGamePanel::Enabled()
{
    const AccountData& account = UserAccount();
    inputName->Propose(account.UserName);
    inputName->Focus();
    accountValue->SetText(account.account);
    passwordValueText->SetText(account.password);
    accountInfo->SetActive(GameServers::Get().RedirectToReview);
    if (PlayerProfile::LoadFristRegisterInterface()) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_REGISTRATIOB_INTERFACE);
    PlayerProfile::SaveFristRegisterInterface(1);
}

void GuestEnterGamePanel::OnStartBtnClick()
{
    const std::string name = inputName->Text();
    constexpr int32_t enterANameFirst = 20200005;
    if (engine::text::Trim(name).empty()) return AnimMgr::PlayThirdLevelTip(enterANameFirst);
    if (std::string word = SharedTexts::CheckWordBlock(name); !word.empty()) {
        return AnimMgr::PlayThirdLevelTip(Words::WordNotAllowed, word);
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::Register_Success_And_Click_Enter_Game_Button);
    LoginUIModel::EnterGameAs(name);
}

// Invites the player to sign in, if the store or platform that the game came from has its own login dialogue.
class TipLoginPanel : public Component {
public:
    void Started() override;

    static void SignIn();

    Button* FIELD(thirdpartyLoginButton);
    Label* FIELD(tipLoginText);
};
COMPONENT(TipLoginPanel)

void TipLoginPanel::Started()
{
    Tweens::To(tipLoginText->node, Scale, 1.2f, 1).Loops(-1, Loop::BackAndForth);
    Tweens::To(tipLoginText, Alpha, 0.7f, 1).Loops(-1, Loop::BackAndForth);
}

void TipLoginPanel::SignIn()
{
    ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::RegisterOrLogin,
                                              ZendraGameCallNative::GetChannelID());
}

COMPONENT(LoginUI)

namespace {

using Step = LoadingSliderTextType;

// A step of the loading, and its part of the bar.
struct Section {
    Step step;
    int32_t text;
    float start, width;  // the whole bar is 1 wide
    bool creeps;         // the progress of the step is unknown, so the bar grows steadily
};
constexpr Section sections[] = {
    {Step::RequestVersionControl, 20000001, 0, 0.05f, true},
    {Step::RequestAnnouncement, 20000002, 0.05f, 0.1f, true},
    {Step::DownloadingVerifyInfo, 20000003, 0.15f, 0.05f, true},
    {Step::Verifying, 20000004, 0.2f, 0.2f, false},
    {Step::DownloadingHotPatch, 20000005, 0.4f, 0.1f, false},
    {Step::ConnectingGameSever, 20000006, 0.5f, 0.05f, true},
    {Step::FetchTimestamp, 20000007, 0.55f, 0.01f, true},
    {Step::Logining, 20000008, 0.56f, 0.02f, true},
    {Step::FetchMessageID, 20000031, 0.58f, 0.01f, true},
    {Step::FetchGameDataFromServer, 20000033, 0.59f, 0.06f, true},
    {Step::LoadingGameData, 20000034, 0.65f, 0.35f, false},
};

// Whether the channel (the store or platform that the game came from) asks the player how to log in, so that the game
// need not. MYAPP has two platforms, between which the game lets the player choose.
bool ChannelAsks()
{
    return ZendraGameCallNative::GetChannelLoginType() == ChannelLogin::ByItself &&
           ZendraGameCallNative::GetChannelID() != PLATFORM_TYPE_MYAPP;
}

const Section* CurrentSection()
{
    const Section* section = std::ranges::find(sections, LoginUIModel::CurrentLoadingSliderTextType(), &Section::step);
    return section == std::end(sections) ? nullptr : section;
}

}  // namespace

void LoginUI::OnCreate()
{
    UIBase::OnCreate();
    LoginUIModel::Event_ChangeLoadingSliderTextType().Add(this, &LoginUI::ChangeLoadingSliderText);
    LoginUIModel::Event_FirstLogin().Add(this, &LoginUI::SignUpNewPlayer);
    LoginUIModel::Event_RegisterSucceed().Add(this, [this] { ShowOnly(guestEnterGamePanel); });
    LoginUIModel::Event_SignedOut().Add(this, [this] {
        firstloginPanel->isNew = false;
        OfferSignIn();
    });
    ZendraNativeCallGame::Event_ThirdpartyFailed().Add(this, &LoginUI::OfferSignIn);
    ResUpdateMgr::Event_Verifying().Add(this, &LoginUI::ResUpdateMgr_Verifying);
    ResUpdateMgr::Event_Downloading().Add(this, &LoginUI::ResUpdateMgr_Downloading);
    MapMgr::Event_LoadingMapContent().Add(
        this, [this](int32_t current, int32_t total) { ShowStepProgress(float(current) / float(total)); });

    thirdpartyLoginPanel->thirdpartyLoginButton->click.Add(
        this, [this] { firstloginPanel->isNew ? SignUp() : TipLoginPanel::SignIn(); });
    announceButton->click.Add(this, &LoginUI::AnnounceButtonOnClick);
    firstloginPanel->accountLoginBtn->click.Add(this, [this] { ShowOnly(inputAccountPanel); });
    inputAccountPanel->backBtn->click.Add(this, [this] { ShowOnly(firstloginPanel); });
    guestEnterGamePanel->backBtn->click.Add(this, [this] {
        LoginUIModel::LeaveServer();
        ShowOnly(firstloginPanel);
    });
}

void LoginUI::OnShow()
{
    UIBase::OnShow();
    Tweens::Kill(node->GetOrAdd<Group>());  // the panel may still be fading away
    UIDef::SetOrderLayer(*this, Name());
    ShowOnly(nullptr);
    AttributionModel::SendAttributionEventRepeat(AttributionEvent::LoginScreenShown);
    SoundMgr::PlayLoginAndBaseCampBGM();
}

void LoginUI::FadeAway()
{
    auto* title = UIMgr::GetUI<LoginUI>(UIDef::LoginUI);
    UIMgr::HideUI(UIDef::LoginUI);
    if (!title) return;
    title->node->SetActive(true);
    // The captain and the hint for beginners appear behind the title, but news that was opened there stays in front.
    constexpr int32_t aboveTheLesson = 6001;
    if (UIMgr::IsMapInSight()) title->node->Get<Canvas>()->SetOrder(aboveTheLesson);
    title->Run(title->Fade());
}

// Begins in the next frame, because the one in which the island appears may last longer than the whole fade.
Routine LoginUI::Fade()
{
    co_await NextFrame();
    if (UIMgr::IsOpen(Name())) co_return;
    auto* group = node->Get<Group>();
    group->blocksTouches = false;
    Tweens::To(group, Alpha, 0, 0.4f).RealTime().OnEnded(this, [group] {
        group->alpha = 1;
        group->blocksTouches = true;
        if (!UIMgr::IsOpen(UIDef::LoginUI)) group->node->SetActive(false);
    });
}

void LoginUI::ShowOnly(const Component* panel)
{
    const Component* all[] = {loadingSlider,       firstloginPanel,      inputAccountPanel,
                              guestEnterGamePanel, thirdpartyLoginPanel, bindTipPanel};
    for (const Component* one : all) one->node->SetActive(one == panel);
}

// Does nothing when there is an account already: the game is logging it in.
void LoginUI::SignUpNewPlayer()
{
    if (!UserAccount().account.empty()) return;
    firstloginPanel->isNew = true;
    SignUp();
}

void LoginUI::SignUp()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::THIRDPARTY_REGISTRATION);
    if (!ChannelAsks()) return OfferSignIn();
    ShowOnly(nullptr);
    TipLoginPanel::SignIn();
}

void LoginUI::OfferSignIn()
{
    if (ChannelAsks()) return ShowOnly(thirdpartyLoginPanel);
    ShowOnly(firstloginPanel);
}

void LoginUI::BindThirdpartyPanel()
{
    LoginUIModel::StartGame();
    AnalyticsModel::UserDefineEvent(SelfEvent::ENTER_GAME);
    bindTipPanel->node->SetActive(true);
}

void LoginUI::AnnounceButtonOnClick()
{
    constexpr int32_t noNewsToday = 20200007;
    if (!AnnouncementModel::HasAnnouncement()) return AnimMgr::PlayThirdLevelTip(noNewsToday);
    UIMgr::ShowUI(UIDef::InGameAnnouncementUI);
}

// ---- the bar

void LoginUI::ChangeLoadingSliderText(LoadingSliderTextType step)
{
    if (!isBarGrowingBack && !loadingSlider->node->IsActive()) {
        isBarGrowingBack = true;
        breakResumeTimer = 0;
    }
    ShowOnly(loadingSlider);
    fakeLoadingTimer = 0;
    if (step == Step::RequestVersionControl) loadingSlider->SetValue(0);
    if (step > Step::RequestAnnouncement) announceButton->node->SetActive(true);
    if (const Section* section = CurrentSection()) loadingText->SetText(section->text);
}

void LoginUI::Update()
{
    if (isBarGrowingBack) {
        breakResumeTimer += Time::Delta();
        isBarGrowingBack = breakResumeTimer <= LOADING_BREAK_RESUME_DURATION;
    }
    if (fakeLoadingTimer >= FAKE_LOADING_MAX_TIME) return;
    fakeLoadingTimer += Time::Delta();
    const Section* section = CurrentSection();
    if (section && section->creeps) ShowStepProgress(std::min(fakeLoadingTimer / FAKE_LOADING_MAX_TIME, 1.f));
}

void LoginUI::ResUpdateMgr_Verifying(int32_t current, int32_t total)
{
    if (LoginUIModel::CurrentLoadingSliderTextType() == Step::Verifying)
        ShowStepProgress(float(current) / float(total));
}

void LoginUI::ResUpdateMgr_Downloading(int32_t current, int32_t total, const std::string& file, int32_t percent)
{
    if (LoginUIModel::CurrentLoadingSliderTextType() != Step::DownloadingHotPatch) return;
    ShowStepProgress(float(current) / float(total));
    constexpr int32_t downloading = 20000017;
    loadingText->SetText(L10NMgr::GetText(downloading, current, total) + Format("\n{0}:{1:D2}%", file, percent));
}

void LoginUI::ShowStepProgress(float partOfStep)
{
    const Section* section = CurrentSection();
    if (!section) return;
    float value = section->start + partOfStep * section->width;
    if (isBarGrowingBack) value *= std::min(breakResumeTimer / LOADING_BREAK_RESUME_DURATION, 1.f);
    loadingSlider->SetValue(value);
}
