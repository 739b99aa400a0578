#include "game/account/panels/InputAccountPanel.h"

#include "game/account/LoginUIModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/Words.h"

FIELDS(InputAccountPanel, Component, backBtn, loginBtn, accountField, passwordField)

void InputAccountPanel::Created() { loginBtn->click.Add(this, &InputAccountPanel::OnLoginBtnClick); }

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
