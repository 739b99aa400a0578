#include "game/features/help/FAQModel.h"

#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/features/help/FAQItem.h"
#include "game/net/GameServers.h"
#include "game/net/WebServiceUtil.h"
#include "game/presentation/AnimMgr.h"

namespace {

struct State {
    std::vector<FAQData> faqDataList;
    bool initialized = false;
    bool initializing = false;
};
PerGame<State> S;

// Reads the answer's list "data", which some answers hold as a string of JSON.
std::vector<FAQData> Read(const std::string& answer)
{
    const engine::Json reply = engine::Json::Parse(answer);
    const engine::Json& data = reply.At("data");
    bool isText = data.GetKind() == engine::Json::Kind::Text;
    return engine::FromJson<std::vector<FAQData>>(isText ? data.As<std::string>() : data.ToText());
}

}  // namespace

bool FAQModel::Initialized() { return S().initialized; }
const std::vector<FAQData>& FAQModel::FaqDataList() { return S().faqDataList; }

void FAQModel::Init(std::function<void()> initCallback)
{
    if (S().initialized || std::exchange(S().initializing, true)) return;
    // If the request has failed, `result` is an error message, which Read rejects.
    auto answered = [initCallback = std::move(initCallback)](bool, const std::string& result) {
        Debug::Log("", "RequestFAQ", result);
        if (result.empty()) return;  // the server has no questions, so it is not asked again
        State& s = S();
        s.initializing = false;
        try {
            s.faqDataList = Read(result);
        } catch (const engine::JsonError& error) {
            return AnimMgr::PlayThirdLevelTip(Format("RequestFAQDataCallback : {0}", error.what()));
        }
        s.initialized = true;
        initCallback();
    };
    WebServiceUtil::HttpWebRequestAsync(GameServers::Get().GetWebServiceURL("helpInfo"), std::move(answered));
}
