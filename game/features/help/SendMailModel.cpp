#include "game/features/help/SendMailModel.h"

#include <game_data.pb.h>

#include "engine/assets/Record.h"
#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "engine/net/Http.h"
#include "game/core/Debug.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/storage/AccountData.h"

namespace {

// A letter as the web server reads it. The default user and type stand for a player who has not logged in.
struct ContactUsData {
    uint32_t user_id = 1000;
    std::string title, content, contact_way;
    int32_t type = GameProto::PLATFORM_TYPE_GUEST_PAD;
    std::string version, device_model;
};
RECORD(ContactUsData, user_id, title, content, contact_way, type, version, device_model)

}  // namespace

void SendMailModel::Send(const Letter& letter, std::function<void(bool hasArrived)> answered)
{
    ContactUsData data;
    data.title = letter.title;
    data.content = Format("{0}___{1}___", letter.content, ZendraGameCallNative::GetEquipmentTag());
    data.contact_way = letter.contact;
    data.version = engine::Device::Get().gameVersion;
    data.device_model = engine::Device::Get().model;
    if (const AccountData& account = UserAccount(); account.userID) {
        data.user_id = uint32_t(account.userID);
        data.type = account.type;
    }
    engine::HttpRequest request;
    request.address = GameServers::Get().GetWebServiceURL("contact_us");
    request.method = engine::HttpRequest::Method::Post;
    request.headers = {{"Accept", "text/html, application/xhtml+xml, */*"}, {"Content-Type", "application/json"}};
    request.body = engine::ToJson(data);
    auto replied = [answered = std::move(answered)](const engine::HttpAnswer& answer) {
        if (answer.Succeeded()) {
            Debug::Log("web 反馈信息 :" + answer.bytes);
        } else {
            Debug::LogErrorFormat("web 反馈信息 : {0} {1}", answer.status, answer.error);
        }
        answered(answer.Succeeded());
    };
    auto call = engine::Http::Send(std::move(request), replied);
    if (!call.Started()) replied(call.Answer());
}
