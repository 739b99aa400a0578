#include "game/features/handbook/HandBookRewardUICtrl.h"

#include "game/features/handbook/HandBookRewardItem.h"

FIELDS(HandBookRewardUICtrl, UIBase, content)

void HandBookRewardUICtrl::OnCreate()
{
    content->Rows<HandBookRewardItem>([this](HandBookRewardItem& item, int index) {
        auto line = lines[size_t(index)];
        line->Event_RewardRecieve = Alive(this, [this] { Refresh(); });
        item.SetData(std::move(line));
    });
}

void HandBookRewardUICtrl::OnShow()
{
    UIBase::OnShow();
    Refresh();
}

void HandBookRewardUICtrl::Refresh()
{
    HandBookRewardModel::HandBookRefreshData();
    HandBookRewardModel::Sort();
    lines = HandBookRewardModel::HandBookRewardList();
    content->RefreshWrapContent(int32_t(lines.size()), true);
    content->MoveToTargetPosition(0);
}
