#include "game/features/vip-tasks/TaskStarUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(TaskStarUICtrl, UIBase, backGround, titleText, describeText, confirmText, closeButton, confirmButton, light1,
       light2, light3, iconTrans)

void TaskStarUICtrl::OnCreate()
{
    titleText->SetText(L10NMgr::GetText(27300001));
    confirmText->SetText(L10NMgr::GetText(27300003));
    for (Button* button : {closeButton, confirmButton}) {
        button->click.Add(this, [this] { HideWith(backGround); });
    }
    AnimMgr::PlayRayRotationAnimation({.light1 = light1, .light2 = light2, .light3 = light3, .item = iconTrans});
}

void TaskStarUICtrl::OnShow()
{
    UIBase::OnShow();
    describeText->SetText(Format(L10NMgr::GetText(27300002), PlayerData::TaskStar(), PlayerModel::TotalTaskStar()));
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}
