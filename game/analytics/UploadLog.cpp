#include "game/analytics/UploadLog.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Settings.h"
#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/core/GameConfig.h"

using engine::Files, engine::Log;

std::optional<engine::HttpCall> UploadLog::DoUpload(const std::string& logFile, const std::string& targetFolder,
                                                    std::function<void(const std::string& error)> completeHandler)
{
    if (!GameConfig::Get().LogServer.starts_with("https://")) return {};
    auto log = Files::Read(logFile);
    if (!log) return {};
    std::string time = engine::FormatDate("yyyy-MM-dd_HH-mm-ss", engine::Time::LocalMilliseconds());
    std::string account = engine::ToText(engine::Settings::GetInt("CachedUID"));
    std::string name = account + "_" + time;
    for (const std::string& earlier : Files::List(Files::Persistent(), account + "_*.zip")) {
        Files::Delete(Files::Persistent(earlier));
    }
    std::string archive = Files::Persistent(name + ".zip");
    Log::Info("开始压缩Log：" + logFile);
    Log::Info("zip文件名：" + archive);
    Log::Info("上传日志名：" + name);
    engine::Archive::Create(archive, {{name + ".txt", std::move(*log)}});
    auto packed = Files::Read(archive);
    if (!packed) return {};
    Log::Info("压缩Log完成");

    engine::HttpRequest request;
    request.address = GameConfig::Get().LogServer + "upload_log/upload";
    Log::Info("开始上传Log: " + request.address);
    request.address += "?platform=" + targetFolder;
    request.method = engine::HttpRequest::Method::Post;
    request.parts = {{"file", name + ".zip", "binary/octet-stream", std::move(*packed)}};
    auto answered = [logFile, completeHandler = std::move(completeHandler)](const engine::HttpAnswer& answer) {
        std::string error = answer.error;
        if (error.empty() && !answer.Succeeded()) error = engine::Format("{0}", answer.status);
        if (error.empty()) {
            Files::Delete(logFile);
            Log::Info("Log文件上传结束：" + answer.bytes);
        } else {
            Log::Info("Log文件上传失败：" + error);
        }
        if (completeHandler) completeHandler(error);
    };
    return engine::Http::Send(std::move(request), std::move(answered));
}
