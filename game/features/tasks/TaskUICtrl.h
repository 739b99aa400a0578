#pragma once
#include <array>
#include <deque>

#include "game/ui/UIBase.h"

class TaskGameData;
class TaskItem;

// The task window. When it opens, each completed task is replaced by the next one before the eyes of the player.
class TaskUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node* backGround = nullptr;
    Label* title = nullptr;  // only shown in the festival, where there are no task stars
    Label* taskStar = nullptr;
    Image* taskStarImage = nullptr;
    Button* closeButton = nullptr;
    Group* taskHelpBG = nullptr;
    Label* taskHelp = nullptr;
    std::vector<TaskItem*> taskItemList;

private:
    using Task = std::shared_ptr<TaskGameData>;

    // The tasks that are still to appear in a row, one after another.
    struct Row {
        std::deque<Task> animationList;
        bool isPlaying = false;
        Tween animation;
    };

    void Refresh();
    void RefreshStars();
    void Advance(Task task);
    void PlayRows();
    void ShowHelp(const TaskItem& item);
    void Skip(const TaskItem& item);
    void Close();

    std::array<Row, 3> rows;
};
