#pragma once
#include "engine/input/Gestures.h"
#include "engine/Names.h"
#include "game/devtools/console/DeviceConsoleModel.h"

enum class FingerMgrOperation;

// The makers' console. Two fingers that swipe down bring it, and so do two long presses on the open map.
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
    void Select(const LogCacheData& entry);
    void Locate(int32_t from);  // the next line with the text that is sought, counted from that one on
    std::string Command() const;

    Node* consoleMask = nullptr;  // the body, which slides
    DropDown* commandSelectDropDown = nullptr;
    Button *runCommandButton = nullptr, *clearLogButton = nullptr, *saveButton = nullptr, *closeButton = nullptr,
           *addItemButton = nullptr, *testChapterButton = nullptr, *searchButton = nullptr, *copyButton = nullptr;
    InputField* searchField = nullptr;
    std::vector<InputField*> paramInputArray;
    ListView* logList = nullptr;
    Label* logAndStackInfo = nullptr;
    Node *addItemUI = nullptr, *loginDebug = nullptr;  // what it opens on the island, and before

    bool isClose = true;
    int32_t currentSelect = -1;  // the index of a log line
    float swiped = 0;            // pixels
    double lastLongPress = -1000;
};

class DeviceConsoleLogItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const LogCacheData& entry, bool isSelect);

    Button* itemButton = nullptr;

private:
    Label* itemInfoText = nullptr;
};
