#include "game/boot/ResUpdateMgr.h"

#include <cmath>

#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/net/Http.h"
#include "game/account/LoginUIModel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/AssetFolder.h"
#include "game/boot/GameControl.h"
#include "game/boot/GameMgr.h"
#include "game/core/Debug.h"
#include "game/core/FileUtilAddon.h"
#include "game/core/ResMgr.h"
#include "game/net/GameServers.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/dialogs/InformUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Device, engine::EndOfFrame, engine::Files, engine::Http, engine::HttpAnswer, engine::HttpCall,
    engine::HttpRequest;

namespace {

constexpr const char* platform = "Desktop";  // the asset server has a folder for each platform

constexpr int32_t updateSizeText = 20000009, networkText = 20000010, downloadButtonText = 20000015;
constexpr int32_t wifiText = 20000011, mobileDataText = 20000012, cellularText = 20000013, offlineText = 20000014;
constexpr int32_t okButtonText = 31600012;

struct State : Owner {
    std::string serverBaseURL;
    std::vector<UpdateFileInfo> changed;
    RoutineHandle update;  // compares or downloads the files
};
PerGame<State> S;

std::string Address(const std::string& file)
{
    const std::string& base = S().serverBaseURL;
    return Format("{0}{1}{2}/{3}/{4}", base, base.ends_with('/') ? "" : "/", platform, ResMgr::ASSET_BUNDLE_FOLDER,
                  file);
}

std::string PathOf(const UpdateFileInfo& file) { return AssetFolder::PathOf(file.filePath); }
std::string ArrivedPathOf(const UpdateFileInfo& file) { return PathOf(file) + ".part"; }
bool HasArrived(const UpdateFileInfo& file) { return file.IsWhole(ArrivedPathOf(file)); }

std::string Fault(const HttpAnswer& answer)
{
    if (answer.Succeeded()) return "";
    return answer.error.empty() ? Format("HTTP {0}", answer.status) : answer.error;
}

void LogStep(std::string_view text) { Debug::Log("", "ResUpdateMgr", text); }

void ShowFailure(const std::string& text)
{
    Debug::LogError("ResUpdateMgr : " + text);
    AnalyticsModel::UserErrorEvent(SelfEvent::GAME_CLICENT_RUN_EX, text);
    if (auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI)) {
        // The game may have given up reconnecting when the player confirms the notice, and then has to begin anew.
        auto* again = GameMgr::IsAutoReconnecting() ? &GameControl::RequestGameControl : &ResUpdateMgr::CheckToUpdate;
        panel->SetDetail("ResUpdateMgr", text, again);
    }
}

// Shows a message that the player can only accept.
void Demand(const std::string& content, int32_t buttonText, std::function<void()> agreed)
{
    auto* panel = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    if (!panel) return;
    panel->SetContentText(content);
    panel->SetYesButtonText(buttonText);
    panel->SetNoButtonVisible(false);
    panel->SetCallback([agreed = std::move(agreed)](bool yes) {
        if (yes) agreed();
    });
}

// ---- fetching

// The speed in KB/s, rounded down to its first digit because the analytics service counts equal texts.
std::string Speed(int64_t bytes, double seconds)
{
    auto speed = int64_t(double(bytes / 1024) / std::max(seconds, 0.001));
    int64_t unit = 1;
    while (speed / unit >= 10) unit *= 10;
    return std::to_string(speed / unit * unit);
}

// Moves the downloaded files into place. When one cannot be moved, tells the player and returns false.
bool Install(const std::vector<UpdateFileInfo>& files)
{
    // A program that came without archives gets its list with the first update.
    VersionInfo list = AssetFolder::List().value_or(VersionInfo{Device::Get().gameVersion, {}});
    for (const UpdateFileInfo& file : files) {
        list.Set(file);
        if (Files::Move(ArrivedPathOf(file), PathOf(file))) continue;
        ShowFailure("Cannot write " + file.filePath);
        return false;
    }
    AssetFolder::SaveList(list);
    return true;
}

void UpdateFileFinish(bool isChanged)
{
    // Before the first login nothing has been built from the old archives, so the game can go on. Later it has to
    // restart.
    if (!isChanged || LoginUIModel::IsFirstLogin()) return ResUpdateMgr::Event_DownloadFinish().Raise();
    Demand(Device::Get().country == "CN"
               ? "资源更新完成，需重启游戏，点击[确定]将退出游戏"
               : "Resource updated. Please restart the game to load again. Tap OK to exit the game.",
           okButtonText, Device::Quit);
}

// Downloads the files, and puts them into place only when all are there: some of them list others, so old and new ones
// would not fit together. If some fail, those that have arrived are kept for the next attempt.
Routine DownloadAndInstall(std::vector<UpdateFileInfo> files)
{
    int32_t succeeded = 0, failed = 0;
    std::string firstError;
    for (const UpdateFileInfo& file : files) {
        if (HasArrived(file)) {
            succeeded++;
            continue;
        }
        LogStep("开始更新文件" + file.filePath);
        double start = Time::RealTime();
        HttpRequest request;
        request.address = Address(file.filePath);
        request.saveTo = ArrivedPathOf(file);
        request.limit = file.fileSize;
        HttpCall call = Http::Send(std::move(request));
        while (!call.Ended()) {
            ResUpdateMgr::Event_Downloading().Raise(succeeded, int32_t(files.size()), file.filePath,
                                                    int32_t(std::ceil(call.Received() * 100)));
            co_await NextFrame();
        }
        std::string fault = Fault(call.Answer());
        if (fault.empty() && !HasArrived(file)) fault = file.filePath + " has arrived damaged";
        if (fault.empty()) {
            succeeded++;
            double taken = Time::RealTime() - start;
            std::string speed = Speed(file.fileSize, taken);
            LogStep(Format("{0}--{1}---{2}", file.filePath, file.fileSize, int64_t(taken * 1000)));
            LogStep(Format("{0}的下载速度为{1}KB/s", file.filePath, speed));
            AnalyticsModel::DownLoadEvent(file.filePath, speed);
            LogStep(Format("更新文件成功: {0}", file.filePath));
        } else {
            Debug::LogError("资源下载出错：" + fault);
            failed++;
            if (firstError.empty()) firstError = fault;
        }
    }
    if (failed) co_return ShowFailure(Format("{0} assets download failed\nError : {1}", failed, firstError));
    if (Install(files)) UpdateFileFinish(true);
}

void ConfirmCallback()
{
    if (!UIMgr::IsOpen(UIDef::LoginUI)) UIMgr::ShowUI(UIDef::LoginUI);
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::DownloadingHotPatch);
    S().update = S().Run(DownloadAndInstall(S().changed));
}

std::string NetworkText()
{
    switch (Device::Get().reachability) {
        case Device::Reachability::Local:
            return L10NMgr::GetText(wifiText);
        case Device::Reachability::Carrier:
            return L10NMgr::GetText(cellularText) + "/" + L10NMgr::GetText(mobileDataText);
        case Device::Reachability::None:
            break;
    }
    return L10NMgr::GetText(offlineText);
}

void ShowDownloadConfirmDialog()
{
    int64_t total = 0;
    for (const UpdateFileInfo& file : S().changed) {
        if (!HasArrived(file)) total += file.fileSize;
    }
    Demand(L10NMgr::GetText(updateSizeText, FileUtilAddon::GetFileSizeString(total)) + "\n" +
               L10NMgr::GetText(networkText, NetworkText()),
           downloadButtonText, ConfirmCallback);
}

// ---- comparing

// Deletes unfinished downloads that the new list does not name, and the remains of broken ones.
void DeleteStaleDownloads(const VersionInfo& list)
{
    for (const std::string& name : Files::List(AssetFolder::PathOf(""), "*.part*")) {
        auto isNamed = [&](const UpdateFileInfo& file) { return name == file.filePath + ".part"; };
        if (std::ranges::none_of(list.files, isNamed)) Files::Delete(AssetFolder::PathOf(name));
    }
}

// Compares the listed files with those in the player's folder, one in each frame. If some differ, asks the player to
// download them.
Routine CheckFile(VersionInfo list)
{
    DeleteStaleDownloads(list);
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::Verifying);
    const VersionInfo known = AssetFolder::List().value_or(VersionInfo());
    LogStep("服务器Version : " + list.version);
    LogStep("本地Version : " + known.version);
    LogStep(list.version == known.version ? "Version一致，开始比较文件（因为可能存在下载到一半退出导致文件不完整）"
                                          : "Version不一致，开始比较文件");
    S().changed.clear();
    for (size_t i = 0; i < list.files.size(); i++) {
        const UpdateFileInfo& file = list.files.at(i);
        bool isKnown = std::ranges::find(known.files, file.filePath, &UpdateFileInfo::filePath) != known.files.end();
        if (!isKnown || !file.IsWhole(PathOf(file))) {
            LogStep((isKnown ? "文件需要更新 : " : "本地没有文件，需要下载 : ") + file.filePath);
            S().changed.push_back(file);
        }
        ResUpdateMgr::Event_Verifying().Raise(int32_t(i + 1), int32_t(list.files.size()));
        co_await EndOfFrame();
    }
    if (!S().changed.empty()) {
        GameMgr::StopReconnecting();  // a download takes longer than AutoReconnectUI waits
        co_return ShowDownloadConfirmDialog();
    }
    LogStep("没有文件需要更新");
    UpdateFileFinish(false);
}

// Fetches the list of files from the asset server, and compares the files.
Routine CheckAssetBundle()
{
    const std::string address = Address("versionInfo.txt");
    LogStep("ResUpdateMgr : Download VersionInfo：" + address);
    HttpCall call = Http::Get(address);
    co_await call.End();
    std::string fault = Fault(call.Answer());
    auto list = VersionInfo::Parse(call.Answer().bytes);
    if (fault.empty() && !list) fault = "the list makes no sense";
    if (!fault.empty()) {
        LogStep(Format("请求{0}出错：{1}", address, fault));
        co_return ShowFailure("Download versionInfo failed：\n" + fault);
    }
    LogStep("WaitFetchVersionFile：" + call.Answer().bytes);
    if (call.Answer().bytes.empty()) {
        LogStep("下载内容为空字符串，无热更资源");
        co_return UpdateFileFinish(false);
    }
    co_await CheckFile(std::move(*list));
}

}  // namespace

void ResUpdateMgr::Init(const std::string& serverBaseURL)
{
    S().serverBaseURL = serverBaseURL;
    if (serverBaseURL.empty() || GameServers::Get().RedirectToReview) return UpdateFileFinish(false);
    CheckToUpdate();
}

void ResUpdateMgr::Stop() { S().update.Stop(); }

void ResUpdateMgr::CheckToUpdate()
{
    Stop();
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::DownloadingVerifyInfo);
    S().update = S().Run(CheckAssetBundle());
}
