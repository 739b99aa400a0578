#include "game/account/panels/GuestEnterGamePanel.h"

#include "engine/core/Text.h"
#include "game/account/LoginUIModel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/SharedTexts.h"
#include "game/net/GameServers.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/Words.h"

FIELDS(GuestEnterGamePanel, Component, backBtn, randomNameBtn, startBtn, inputName, accountInfo, accountValue,
       passwordValueText)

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
