#include "engine/assets/Files.h"
#include "engine/core/Date.h"
#include "engine/input/Gestures.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/devtools/console/DeviceConsoleModel.h"
#include "game/map/input/FingerMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using Model = DeviceConsoleModel;

// A line of the developer console.
class DeviceConsoleLogItem : public engine::VeliskWrapContentItem {
public:
    void SetData(const LogCacheData& entry);

    Button* FIELD(itemButton);
    int32_t selectIndex = -1;  // the index of the log line that was selected through this row

private:
    Label* FIELD(itemInfoText);
};
COMPONENT(DeviceConsoleLogItem)

void DeviceConsoleLogItem::SetData(const LogCacheData& entry)
{
    using engine::LogLevel;
    itemInfoText->SetText(Format("编号{0}: {1}", entry.index, entry.condition));
    itemInfoText->SetColor(entry.logType == LogLevel::Error     ? Color{1, 0, 0}
                           : entry.logType == LogLevel::Warning ? Color{1, 0.92f, 0.016f}
                                                                : Color());
    constexpr float grey = 55 / 255.f;
    const bool isSelect = selectIndex == entry.index;
    itemButton->node->GetWithin<Image>()->SetColor(isSelect ? Color{0, 0, 1} : Color{grey, grey, grey});
}

// The developer console. It opens when two fingers swipe down, or after two long presses.
class DeviceConsoleUICtrl : public Component {
public:
    void Created() override;

private:
    void TouchOpenLog(const engine::Gesture& gesture);
    void LongPress(FingerMgrOperation operation, const engine::Gesture& gesture);
    void Slide(bool open);
    void OnSaveButtonClick();
    void OnRunCommandButtonClick();
    void RefreshParamInputStatus();
    void RefreshLog() { logList->RefreshWrapContent(int32_t(Model::LogCacheList().size()), true); }
    void SelectLogItemInfo(DeviceConsoleLogItem& row, const LogCacheData& entry);
    std::string Command() const;

    Node* FIELD(consoleMask);  // the visible part of the console, which slides in and out
    DropDown* FIELD(commandSelectDropDown);
    Button *FIELD(runCommandButton), *FIELD(clearLogButton), *FIELD(saveButton), *FIELD(closeButton);
    Button *FIELD(addItemButton), *FIELD(testChapterButton);
    std::vector<InputField*> FIELD(paramInputArray);
    ListView* FIELD(logList);
    Label* FIELD(logAndStackInfo);
    Node *FIELD(addItemUI), *FIELD(loginDebug);  // addItemButton opens loginDebug at the title, else addItemUI

    bool isClose = true;  // also after long presses have opened the console
    DeviceConsoleLogItem* currentSelectItem = nullptr;
    float swiped = 0, pinched = 0;  // by two fingers, in pixels
    int32_t longPressCount = 0;
};
COMPONENT(DeviceConsoleUICtrl)

constexpr float ConsoleMask_HidePos = 800, slideTime = 0.3f;

void DeviceConsoleUICtrl::Created()
{
    commandSelectDropDown->SetOptions(Model::GetCommandDropDownList());
    commandSelectDropDown->changed.Add(this, [this](int32_t) { RefreshParamInputStatus(); });
    runCommandButton->click.Add(this, [this] { OnRunCommandButtonClick(); });
    clearLogButton->click.Add(this, [] {
        Model::ClearLog();
        Debug::Log("清楚所有LOG信息");
    });
    saveButton->click.Add(this, [this] { OnSaveButtonClick(); });
    for (Button* one : {runCommandButton, clearLogButton, saveButton}) {
        one->click.Add(this, [this] { longPressCount = 0; });
    }
    closeButton->click.Add(this, [this] { Slide(false); });
    addItemButton->click.Add(this, [this] {
        bool isAtTitle = GlobalVariable::GameState() == GameState::LoginModel;
        loginDebug->SetActive(isAtTitle && !loginDebug->IsActive());
        addItemUI->SetActive(!isAtTitle && !addItemUI->IsActive());
        Slide(false);
    });
    testChapterButton->click.Add(this, [this] {
        if (!OnIsland()) return;
        UIMgr::HideUI(UIDef::MainUI);  // also removes the island's map
        UIMgr::ShowUI(UIDef::TestChapter);
        Slide(false);
    });
    logList->Rows<DeviceConsoleLogItem>([this](DeviceConsoleLogItem& row, int32_t index) {
        const LogCacheData& entry = Model::LogCacheList()[size_t(index)];
        row.SetData(entry);
        row.itemButton->click.Set(this, [this, entry, &row] { SelectLogItemInfo(row, entry); });
    });
    Model::Event_LogCacheChange().Add(this, [this] {
        if (consoleMask->IsActive()) RefreshLog();
    });
    engine::Gestures::Event_Drag().Add(
        this, [this](const engine::Gesture& gesture) { swiped = gesture.fingers == 2 ? swiped + gesture.moved.y : 0; });
    engine::Gestures::Event_Pinch().Add(this, [this](const engine::Gesture& gesture) {
        pinched = gesture.fingers == 2 ? pinched + gesture.pinched : 0;
    });
    engine::Gestures::Event_FingerUp().Add(this, &DeviceConsoleUICtrl::TouchOpenLog);
    FingerMgr::Event_LongPress().Add(this, &DeviceConsoleUICtrl::LongPress);
    RefreshParamInputStatus();
    consoleMask->SetActive(false);
}

// ---- opening

// Opens the console when two fingers have swiped down.
void DeviceConsoleUICtrl::TouchOpenLog(const engine::Gesture&)
{
    // Both fingers have moved down if their middle has sunk by more than half of what they have zoomed.
    const float zoomed = std::abs(std::exchange(pinched, 0.f));
    if (std::exchange(swiped, 0.f) < -zoomed / 2 && isClose) Slide(true);
}

void DeviceConsoleUICtrl::LongPress(FingerMgrOperation, const engine::Gesture&)
{
    if (!isClose) return;
    Debug::Log("是一个长按");
    if (++longPressCount < 2) return;
    Slide(true);
    isClose = true;  // so that more long presses, or a swipe, slide the console in again
}

void DeviceConsoleUICtrl::Slide(bool open)
{
    isClose = !open;
    longPressCount = 0;
    Tweens::Kill(consoleMask);
    consoleMask->SetActive(true);
    if (open) RefreshLog();
    Tweens::To(consoleMask, Anchored.y, open ? 0 : ConsoleMask_HidePos, slideTime)
        .From(open ? ConsoleMask_HidePos : 0)
        .Ease(Ease::Linear)
        .OnComplete(this, [this, open] { consoleMask->SetActive(open); });
}

// ---- the log

void DeviceConsoleUICtrl::SelectLogItemInfo(DeviceConsoleLogItem& row, const LogCacheData& entry)
{
    if (currentSelectItem) currentSelectItem->selectIndex = -1;
    currentSelectItem = &row;
    row.selectIndex = entry.index;
    logAndStackInfo->SetText(entry.condition + "\n" + entry.stackTrace);
    RefreshLog();
}

void DeviceConsoleUICtrl::OnSaveButtonClick()
{
    std::string time = engine::FormatDate("H_m_s", Time::LocalMilliseconds(), Time::ZoneMinutes());
    std::string path = engine::Files::Persistent("Debug_" + time + ".txt");
    if (engine::Files::WriteText(path, Model::WholeLog(), true)) {
        Debug::Log("日志信息保存成功，保存路徑為：" + path);
    }
}

// ---- commands

std::string DeviceConsoleUICtrl::Command() const
{
    return commandSelectDropDown->Options()[size_t(commandSelectDropDown->Value())];
}

void DeviceConsoleUICtrl::RefreshParamInputStatus()
{
    std::vector<std::string> params = Model::GetParamTypeDescriptionList(Command());
    for (size_t i = 0; i < paramInputArray.size(); i++) {
        paramInputArray[i]->node->SetActive(i < params.size());
        if (i < params.size()) paramInputArray[i]->placeholder = params[i];
        paramInputArray[i]->SetText(paramInputArray[i]->Text());  // also shows the new placeholder
    }
}

void DeviceConsoleUICtrl::OnRunCommandButtonClick()
{
    std::vector<std::string> texts;
    for (const InputField* field : paramInputArray) {
        if (field->node->IsActive()) texts.push_back(field->Text());
    }
    Model::RunAndCheckCommand(Command(), texts);
}
