#pragma once
#include "game/ui/UIBase.h"

class CommonItemFrame;
struct MonsterMergeData;

// A task of the dragon nursery, with the reward of its next stage.
class MonsterMergeActivityItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init(const MonsterMergeData& task);
    void ReciveOver(const MonsterMergeData& task);  // a stage was claimed; after the last one the task gets a stamp
    void RewardSeen();                              // plays the stamp, if one is waiting

    CommonItemFrame* commonItemFrame = nullptr;
    Image* imageIcon = nullptr;
    Button *showButton = nullptr, *recievebutton = nullptr;
    Label *desText = nullptr, *progressText = nullptr, *rewardMountText = nullptr, *recieveButtonText = nullptr;
    VeliskSlider* veliskSlider = nullptr;
    Node* recievebuttonBreath = nullptr;
    Image* easterStreamerImage = nullptr;  // light that runs over the button while a reward can be claimed
    Node* finished = nullptr;
    std::vector<Image*> imageList;
    Image* mindImage = nullptr;  // the stamp on a task whose stages are all claimed

private:
    void ShowCurrentStage(const MonsterMergeData& task);
    void ShowEasterEnterAnimation(bool canReceive);  // animates the button while a reward can be claimed
    void ReciveAnimation();                          // plays the stamp

    int32_t level = 0;
    bool showAniamtion = false;  // the stamp waits until the player has seen the reward
    Sequence easterSequence;
};

// The window of the dragon nursery, with its three tasks.
class MonsterMergeActivityUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    std::vector<MonsterMergeActivityItem*> itemList;
};
