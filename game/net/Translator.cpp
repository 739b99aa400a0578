#include "game/net/Translator.h"

#include "engine/core/Text.h"
#include "engine/net/Http.h"
#include "game/core/ConnectionConfig.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/native/ZendraGameCallNative.h"

namespace {

std::string AddressOf(const std::string& text, const std::string& language)
{
    bool inChina = engine::text::Upper(ZendraGameCallNative::GetCountryShortName()) == "CN";
    const char* domain = inChina && !GameConfig::Get().IsPublish ? "cn" : "com";
    return engine::Format("https://{0}.{1}/translate_a/single?client=gtx&sl=auto&tl={2}&dt=t&q={3}",
                          ConnectionConfig::Get().translateHost, domain, engine::Http::Escape(language),
                          engine::Http::Escape(text));
}

// Joins the pieces of a reply like [[["first piece", ...], ["second piece", ...]], ...].
std::string ReadTranslation(const std::string& json)
{
    auto pieces = engine::Json::Parse(json).At(0).As<std::vector<engine::Json>>();
    std::string whole;
    for (const engine::Json& piece : pieces) whole += piece.At(0).As<std::string>();
    return whole;
}

}  // namespace

void Translator::Translate(const std::string& sourceText, int32_t userId, const std::string& targetLanguageCode,
                           Callback callback)
{
    if (sourceText.empty()) return;
    auto tell = [=](bool isSucceed, const std::string& result) {
        if (callback) callback(isSucceed, sourceText, result);
        Event_TranslateFinish().Raise(isSucceed, sourceText, result);
    };

    engine::HttpRequest request;
    request.address = AddressOf(sourceText, targetLanguageCode);
    // The headers that a browser sends.
    request.headers = {
        {"Accept", "text/html,application/xhtml+xml,application/xml;q=0.9,image/webp,image/apng,*/*;q=0.8"},
        {"Accept-Language", "en-US,en;q=0.9,zh-CN;q=0.8,zh;q=0.7,zh-TW;q=0.6,ko;q=0.5,ja;q=0.4"},
        {"User-Agent",
         "Mozilla/5.0 (Windows NT 6.1; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) "
         "Chrome/63.0.3239.132 Safari/537.36"}};
    // What players write to each other stays out of the log.
    auto fail = [=](const std::string& error) {
        Debug::Log("Translator", "自动翻译出错：" + error);
        tell(false, error);
    };
    auto call = engine::Http::Send(std::move(request), [=](const engine::HttpAnswer& answer) {
        if (!answer.error.empty()) return fail(answer.error);
        if (!answer.Succeeded()) return fail(engine::Format("The service answered with {0}", answer.status));
        std::string result;
        try {
            result = ReadTranslation(answer.bytes);
        } catch (const engine::JsonError& error) {
            return fail(error.what());
        }
        Debug::Log("Translator", "翻译完成");
        tell(true, userId == PlayerData::UserID() ? result : SharedTexts::CheckChatMsg(result));
    });
    if (!call.Started()) fail(call.Answer().error);
}
