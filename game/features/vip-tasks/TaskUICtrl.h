#pragma once
#include <array>
#include <deque>

#include "game/ui/UIBase.h"

class TaskGameData;
class TaskItem;

// The task window. Whoever opens it finds the next task wherever one was completed, and sees it take the other's place.
class TaskUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node* backGround = nullptr;
    Label* title = nullptr;  // in the festival's chapter, where there are no stars
    Label* taskStar = nullptr;
    Image* taskStarImage = nullptr;
    Label* starsText = nullptr;  // what they are good for
    Button* closeButton = nullptr;
    Group* taskHelpBG = nullptr;
    Label* taskHelp = nullptr;
    std::vector<TaskItem*> taskItemList;

private:
    using Task = std::shared_ptr<TaskGameData>;

    // The tasks that are still to take a row's place, one after another.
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
