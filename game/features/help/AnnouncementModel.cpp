#include "game/features/help/AnnouncementModel.h"

#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/features/help/FAQItem.h"
#include "game/net/GameServers.h"
#include "game/net/WebServiceUtil.h"

namespace {

struct State {
    std::vector<FAQData> announcementDataList;
    bool initialized = false;
    std::optional<engine::HttpCall> request;
};
PerGame<State> S;

void Read(const std::string& answer)
{
    Debug::Log("", "RequestAnnouncementCallback", answer);
    State& s = S();
    try {
        bool isNone = engine::Json::Parse(answer).IsNull();
        s.announcementDataList = isNone ? std::vector<FAQData>() : engine::FromJson<std::vector<FAQData>>(answer);
        s.initialized = true;
        if (isNone) Debug::Log("", "AnnoucementModel", "没有公告");
    } catch (const engine::JsonError& error) {
        Debug::LogError(Format("{0}解析公告Json异常 : {1}", error.what(), answer));
    }
}

}  // namespace

bool AnnouncementModel::Initialized() { return S().initialized; }
bool AnnouncementModel::HasAnnouncement() { return !S().announcementDataList.empty(); }
const std::vector<FAQData>& AnnouncementModel::AnnouncementDataList() { return S().announcementDataList; }

void AnnouncementModel::Init(std::function<void()> initCallback)
{
    State& s = S();
    if (s.initialized) return initCallback();
    if (auto earlier = std::exchange(s.request, std::nullopt)) earlier->Abort();
    std::string address = GameServers::Get().GetWebServiceURL("announcement?packId=" +
                                                              engine::Http::Escape(GameConfig::Get().PackageName));
    Debug::Log("", "RequestAnnouncement", "请求普通公告：" + address);
    auto answered = [initCallback = std::move(initCallback)](bool isSucceed, const std::string& result) {
        isSucceed ? Read(result) : Debug::LogError("请求公告失败 : " + result);
        initCallback();
    };
    s.request = WebServiceUtil::HttpWebRequestAsync(address, std::move(answered));
}
