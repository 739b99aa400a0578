#include "game/features/social/SendMailUICtrl.h"

#include <game_data.pb.h>

#include "engine/assets/Record.h"
#include "engine/desktop/Device.h"
#include "engine/net/Http.h"
#include "game/account/LoginUIModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(SendMailUICtrl, UIBase, background, mailUrlInput, mailTitleInput, mailContentInput, closeButton, submitButton)

namespace {

// As the web server reads it.
struct ContactUsData {
    uint32_t user_id = 1000;
    std::string title, content, contact_way;
    int32_t type = GameProto::PLATFORM_TYPE_GUEST_PAD;
    std::string version, device_model;
};
RECORD(ContactUsData, user_id, title, content, contact_way, type, version, device_model)

}  // namespace

void SendMailUICtrl::OnCreate()
{
    for (InputField* input : {mailUrlInput, mailTitleInput, mailContentInput}) {
        input->placeholder = L10NMgr::GetText(26800008);
    }
    closeButton->click.Add(this, [this] { HideWith(background); });
    submitButton->click.Add(this, &SendMailUICtrl::OnSubmitButtonClick);
}

void SendMailUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(background, UIAnimationEnum::Appear);
    letter++;
    isOnItsWay = false;
    for (InputField* input : {mailUrlInput, mailTitleInput, mailContentInput}) input->SetText("");
}

void SendMailUICtrl::OnSubmitButtonClick()
{
    if (mailTitleInput->Text().empty() || mailContentInput->Text().empty()) {
        return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(30100006));
    }
    if (std::exchange(isOnItsWay, true)) return;
    ContactUsData data;
    data.title = mailTitleInput->Text();
    data.content = Format("{0}___{1}___", mailContentInput->Text(), ZendraGameCallNative::GetEquipmentTag());
    data.contact_way = mailUrlInput->Text();
    data.version = engine::Device::Get().gameVersion;
    data.device_model = engine::Device::Get().model;
    if (const AccountData& account = LoginUIModel::UserAccount(); account.userID) {
        data.user_id = uint32_t(account.userID);
        data.type = account.type;
    }
    engine::HttpRequest request;
    request.address = GameServers::Get().GetWebServiceURL("contact_us");
    request.method = engine::HttpRequest::Method::Post;
    request.headers = {{"Accept", "text/html, application/xhtml+xml, */*"}, {"Content-Type", "application/json"}};
    request.body = engine::ToJson(data);
    // The player may have closed the form meanwhile and be writing the next letter.
    auto answered = [this, sent = letter](const engine::HttpAnswer& answer) {
        if (sent == letter) isOnItsWay = false;
        if (!answer.Succeeded()) {
            Debug::LogErrorFormat("web 反馈信息 : {0} {1}", answer.status, answer.error);
            return AnimMgr::PlayRefusedTip();
        }
        Debug::Log("web 反馈信息 :" + answer.bytes);
        if (OnIsland()) {
            AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(27800072));
        }
        if (sent == letter && node->IsActive()) Hide();
    };
    auto call = engine::Http::Send(std::move(request), Alive(this, answered));
    if (!call.Started()) answered(call.Answer());
}
