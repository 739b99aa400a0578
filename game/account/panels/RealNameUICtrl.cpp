#include "game/account/panels/RealNameUICtrl.h"

#include <network.pb.h>

#include "game/account/AntiAddictionMgr.h"
#include "game/account/LoginUIModel.h"
#include "game/account/MinorNotes.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

FIELDS(RealNameUICtrl, UIBase, background, idCardInput, nameInput, comfirmButton, closeButton)

namespace {

int32_t FailuresOfToday()
{
    bool isToday = MinorNotes::LoadRealNameDate() == AntiAddictionMgr::GetBeiJingDay();
    return isToday ? MinorNotes::LoadRealNameCount() : 0;
}

}  // namespace

void RealNameUICtrl::OnCreate()
{
    constexpr int32_t asOnYourCard = 30900108, eighteenCharacters = 30900109;
    nameInput->placeholder = L10NMgr::GetText(asOnYourCard);
    idCardInput->placeholder = L10NMgr::GetText(eighteenCharacters);
    idCardInput->filter = [](const std::string&, size_t, char32_t letter) { return letter == 'x' ? U'X' : letter; };
    comfirmButton->click.Add(this, &RealNameUICtrl::Confirm);
    closeButton->click.Add(this, [this] {
        if (auto call = std::exchange(closeCallback, nullptr)) call();
        Hide();
    });
}

void RealNameUICtrl::OnShow()
{
    UIBase::OnShow();
    confirmCallBack = closeCallback = nullptr;
    idCardInput->SetText("");
    nameInput->SetText("");
    SetCanBeClosed(true);
    PlayUIAnimation(background, UIAnimationEnum::Appear);
}

RealNameUICtrl* RealNameUICtrl::Demand()
{
    auto* form = UIMgr::GetUI<RealNameUICtrl>(UIDef::RealNameUI);
    if (!form) form = UIMgr::ShowUI<RealNameUICtrl>(UIDef::RealNameUI);
    if (form) form->SetCanBeClosed(false);
    return form;
}

void RealNameUICtrl::SetCanBeClosed(bool can) { closeButton->node->SetActive(can); }

void RealNameUICtrl::Confirm()
{
    constexpr int32_t triedTooOften = 30900110, typeYourNumber = 30900111, typeYourName = 30900112;
    if (verification.IsUnderWay()) return;
    const std::string& idCard = idCardInput->Text();
    if (FailuresOfToday() >= Max_Verify_Count) {
        return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(triedTooOften));
    }
    if (!AntiAddictionMgr::VerifyIDCard(idCard)) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(typeYourNumber));
    if (!AntiAddictionMgr::VerifyName(nameInput->Text())) {
        return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(typeYourName));
    }
    Id_card_cert_event event;
    event.set_id_card(idCard);
    event.set_name(nameInput->Text());
    verification.Send<Id_card_cert_response>(this, NetAPIDef::eCTS_LOGIN_ID_CARD_CERT, &event,
                                             [this, idCard](const Id_card_cert_response& reply, Outcome outcome) {
                                                 if (outcome != Outcome::Yes) return AnimMgr::PlayRefusedTip();
                                                 Answered(reply, idCard);
                                             });
}

void RealNameUICtrl::Answered(const Id_card_cert_response& reply, const std::string& idCard)
{
    constexpr int32_t tryAgainLater = 30900113, pleaseWriteToUs = 30900114, ageIsConfirmed = 30900115;
    switch (reply.status()) {
        case ID_CARD_CERT_STATUS_NIL:
        case ID_CARD_CERT_STATUS_NAME_EMPTY:
        case ID_CARD_CERT_STATUS_NAME_ERROR:
        case ID_CARD_CERT_STATUS_ID_CARD_EMPTY:
        case ID_CARD_CERT_STATUS_ID_CARD_ERROR:
        case ID_CARD_CERT_STATUS_ID_CARD_NOT_EXIST:
        case ID_CARD_CERT_STATUS_DATA_MISMATCHING:
            return CountFailure();
        case ID_CARD_CERT_STATUS_SYSTEM_ERROR:
            return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(tryAgainLater));
        case ID_CARD_CERT_STATUS_ERROR:
            return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(pleaseWriteToUs));
        case ID_CARD_CERT_STATUS_SUCCESS:
            break;
        default:
            return;
    }
    AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(ageIsConfirmed));
    LoginUIModel::UserAccount().Birthday = idCard.substr(6, 8);
    AntiAddictionMgr::Initialize(true, false);  // also closes this panel
    if (auto call = std::exchange(confirmCallBack, nullptr)) call();
}

void RealNameUICtrl::CountFailure()
{
    int32_t failures = FailuresOfToday() + 1;
    MinorNotes::SaveRealNameCount(failures);
    MinorNotes::SaveRealNameDate(AntiAddictionMgr::GetBeiJingDay());
    idCardInput->SetText("");
    nameInput->SetText("");
    constexpr int32_t notConfirmed = 30900116;
    AnimMgr::PlayThirdLevelTip(Format(L10NMgr::GetText(notConfirmed), Max_Verify_Count - failures));
}
