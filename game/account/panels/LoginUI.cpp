#include "game/account/panels/LoginUI.h"

#include <game_data.pb.h>

#include "game/account/panels/BindTipPanel.h"
#include "game/account/panels/FirstLoginUI.h"
#include "game/account/panels/GuestEnterGamePanel.h"
#include "game/account/panels/InputAccountPanel.h"
#include "game/account/panels/TipLoginPanel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/audio/SoundMgr.h"
#include "game/boot/ResUpdateMgr.h"
#include "game/features/help/AnnouncementModel.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(LoginUI, UIBase, bindTipPanel, firstloginPanel, inputAccountPanel, guestEnterGamePanel, thirdpartyLoginPanel,
       loadingSlider, loadingText, announceButton)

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
           ZendraGameCallNative::GetChannelID() != GameProto::PLATFORM_TYPE_MYAPP;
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
