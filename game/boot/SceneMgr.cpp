#include "engine/assets/Files.h"
#include "engine/assets/Settings.h"
#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "engine/net/Http.h"
#include "game/boot/AssetFolder.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/ResMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/InformUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Device, engine::Files, engine::Http, engine::HttpCall, engine::HttpRequest, engine::Settings;

// The launcher, which is the first scene. Makes sure that the player's folder (AssetFolder) holds undamaged archives:
// those that came with this program, or newer ones from updates. Then it loads the game's main scene.
class SceneMgr : public Component {
public:
    void Started() override;

private:
    Routine PreWarmLocalRes();
    Routine CopyLocalAssets(VersionInfo list, std::vector<UpdateFileInfo> wanted);
    void ShowUnreadableSettings();
    void EnterMainScene();

    VeliskSlider* FIELD(loadingSlider);
    Label* FIELD(loadingText);
};
COMPONENT(SceneMgr)

namespace {

constexpr int32_t preparingText = 20000035, unpackText = 20000036, repairText = 20000037, firstRepairText = 20000038;
constexpr int32_t unreadableSettingsText = 30700016, copyFailedText = 30700018;
// The parts of the loading bar that belong to the check and to the copying.
constexpr float LOADING_SLIDER_PART1 = 0.3f, LOADING_SLIDER_PART2 = 1 - LOADING_SLIDER_PART1;

void LogStep(std::string_view text) { Debug::Log("", "SceneMgr", text); }

std::optional<VersionInfo> Packaged() { return VersionInfo::Read(Files::Packaged("versionInfo.txt")); }

std::vector<UpdateFileInfo> Damaged(const VersionInfo& list)
{
    std::vector<UpdateFileInfo> damaged;
    for (const UpdateFileInfo& file : list.files) {
        if (file.IsWhole(AssetFolder::PathOf(file.filePath))) continue;
        Debug::LogWarningFormat("必需资源：{0}损坏，将自动修复", file.filePath);
        damaged.push_back(file);
    }
    return damaged;
}

}  // namespace

void SceneMgr::Started()
{
    Device::Get().gameVersion = GameConfig::Get().Version;
    ResMgr::Init();
    L10NMgr::Init();
    if (!Settings::IsReadable()) return ShowUnreadableSettings();
    Run(PreWarmLocalRes());
}

Routine SceneMgr::PreWarmLocalRes()
{
    loadingText->SetText(preparingText);
    co_await Seconds{0.5};
    LogStep("PreWarmLocalRes");
    LogStep("校验本地初始化的必需资源");
    std::optional<VersionInfo> packaged = Packaged(), list = AssetFolder::List();
    const bool isUnreadable = !list && Files::Exists(AssetFolder::PathOf("versionInfo.txt"));
    if (isUnreadable) LogStep("解析versionInfo.txt出错：the list makes no sense");
    int32_t reason = 0;  // the text that says why files are copied
    std::vector<UpdateFileInfo> wanted;
    if (!packaged) {
        LogStep("安装包中StreamingAssets下无资源，直接进入游戏");
    } else if (!isUnreadable && (!list || list->version != packaged->version)) {
        reason = unpackText;
    } else {
        wanted = list ? Damaged(*list) : packaged->files;  // all files if the list is unreadable
    }
    if (!wanted.empty()) {
        int32_t repairs = PlayerProfile::LoadGameLaunchCount();  // it counts only the starts that found damage
        PlayerProfile::SaveGameLaunchCount(repairs + 1);
        reason = repairs && list ? repairText : firstRepairText;
    }
    LogStep(wanted.empty() ? "初始化资源校验通过" : "初始化资源校验未通过");
    if (!reason) {
        LogStep("版本号没变，进入主场景");
        co_return EnterMainScene();
    }
    if (reason == repairText) {
        LogStep("非首次进入游戏，初始化必需资资源");
        LogStep("FixLocalInitRequiredAssets");
        for (const UpdateFileInfo& file : wanted) Files::Delete(AssetFolder::PathOf(file.filePath));
    } else {
        LogStep(reason == unpackText ? "版本号改变，重新释放安装包内资源" : "首次进入游戏，初始化所有资资源");
        LogStep("安装包中StreamingAssets下有资源，开始复制资源到persistentDataPath下");
        // Delete everything: the game would prefer files of an older program to those that this one has brought.
        Files::Delete(AssetFolder::PathOf(""));
        wanted = packaged->files;
        list = {packaged->version, {}};
    }
    LogStep(Format("共有{0}个资源需要复制", wanted.size()));
    loadingText->SetText(reason);
    Run(CopyLocalAssets(std::move(*list), std::move(wanted)));
}

// Shown instead of the game when the settings cannot be read. Otherwise the game would register a known player as a new
// one, whose progress would be lost.
void SceneMgr::ShowUnreadableSettings()
{
    auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI);
    if (panel)
        panel->SetDetail("", L10NMgr::GetText(unreadableSettingsText, Files::Persistent("settings.db")), Device::Quit);
}

// Copies the wanted files from the program. Those that only an update has brought are taken off the list, and the next
// update brings them again.
Routine SceneMgr::CopyLocalAssets(VersionInfo list, std::vector<UpdateFileInfo> wanted)
{
    const VersionInfo packaged = *Packaged();
    std::string failed;
    for (size_t i = 0; i < wanted.size(); i++) {
        const std::string& name = wanted[i].filePath;
        list.Remove(name);
        loadingSlider->SetValue(LOADING_SLIDER_PART1 + LOADING_SLIDER_PART2 * float(i + 1) / float(wanted.size()));
        auto file = std::ranges::find(packaged.files, name, &UpdateFileInfo::filePath);
        if (file == packaged.files.end()) continue;
        HttpRequest request;
        request.address = name;  // reads the file that came with the program
        request.saveTo = AssetFolder::PathOf(name);
        request.limit = 256 << 20;
        HttpCall call = Http::Send(std::move(request));
        co_await call.End();
        if (file->IsWhole(AssetFolder::PathOf(name))) {
            list.Set(*file);
            LogStep("复制成功：" + name);
        } else {
            failed += (failed.empty() ? "" : ", ") + name;
        }
    }
    if (failed.empty() && !AssetFolder::SaveList(list)) failed = "versionInfo.txt";
    if (failed.empty()) {
        ResMgr::ReInit();
        L10NMgr::ReInit();
        co_return EnterMainScene();
    }
    std::string words = L10NMgr::GetText(copyFailedText, failed);
    Debug::LogError(words);
    if (auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI)) panel->SetDetail("", words, Device::Quit);
}

void SceneMgr::EnterMainScene()
{
    loadingSlider->SetValue(1);
    Scene::Load("Start");
}
