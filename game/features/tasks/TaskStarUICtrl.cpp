#include "game/core/PlayerData.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/UIBase.h"

// Shows how many task stars the player has, of all that there are.
class TaskStarUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    Label* FIELD(describeText);
    Node *FIELD(light1), *FIELD(light2), *FIELD(light3), *FIELD(iconTrans);
};
COMPONENT(TaskStarUICtrl)

constexpr int32_t starsCollectedText = 27300002;

void TaskStarUICtrl::OnCreate()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = light1, .light2 = light2, .light3 = light3, .item = iconTrans});
}

void TaskStarUICtrl::OnShow()
{
    UIBase::OnShow();
    describeText->SetText(starsCollectedText, PlayerData::TaskStar(), PlayerModel::TotalTaskStar());
}
