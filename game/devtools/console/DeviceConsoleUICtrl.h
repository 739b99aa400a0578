#pragma once
#include "engine/input/Gestures.h"
#include "engine/Names.h"
#include "game/devtools/console/DeviceConsoleModel.h"

class DeviceConsoleLogItem;
enum class FingerMgrOperation;

// The developer console. It opens when two fingers swipe down, or after two long presses.
class DeviceConsoleUICtrl : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void TouchOpenLog(const engine::Gesture& gesture);
    void LongPress(FingerMgrOperation operation, const engine::Gesture& gesture);
    void Slide(bool open);
    void OnSaveButtonClick();
    void OnRunCommandButtonClick();
    void RefreshParamInputStatus();
    void RefreshLog();
    void SelectLogItemInfo(DeviceConsoleLogItem& row, const LogCacheData& entry);
    std::string Command() const;

    Node* consoleMask = nullptr;  // the visible part of the console, which slides in and out
    DropDown* commandSelectDropDown = nullptr;
    Button *runCommandButton = nullptr, *clearLogButton = nullptr, *saveButton = nullptr, *closeButton = nullptr,
           *addItemButton = nullptr, *testChapterButton = nullptr;
    std::vector<InputField*> paramInputArray;
    ListView* logList = nullptr;
    Label* logAndStackInfo = nullptr;
    Node *addItemUI = nullptr, *loginDebug = nullptr;  // addItemButton opens loginDebug at the title, else addItemUI

    bool isClose = true;  // also after long presses have opened the console
    DeviceConsoleLogItem* currentSelectItem = nullptr;
    float swiped = 0, pinched = 0;  // by two fingers, in pixels
    int32_t longPressCount = 0;
};

class DeviceConsoleLogItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const LogCacheData& entry);

    Button* itemButton = nullptr;
    int32_t selectIndex = -1;  // the index of the log line that was selected through this row

private:
    Label* itemInfoText = nullptr;
};
