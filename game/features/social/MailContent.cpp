#include "game/features/social/MailContent.h"

#include "engine/scene/Area.h"
#include "game/core/TimerMgr.h"
#include "game/features/social/MailModel.h"
#include "game/features/social/MailRewardItem.h"
#include "game/tables/L10NMgr.h"

FIELDS(MailContent, Component, mailTitleText, mailTypeText, expireDateText, mailContentText, view, rewards, rewardList)

namespace {

constexpr int32_t daySeconds = 86400, keptFor = 15 * daySeconds;
constexpr float roomForWords = 300, roomBesideRewards = 170;

int32_t NameOf(MailType type)
{
    switch (type) {
        case MailType::MonthlyCard:
            return 28400005;
        case MailType::ActivityMail:
            return 28400007;
        default:
            return 28400006;
    }
}

}  // namespace

// The words begin at the upper edge, however much room there is.
void MailContent::Created() { view->area->SetPivot({0.5f, 1}, engine::Area::Keep::Place); }

void MailContent::ShowMailInfo(const MailData& mail)
{
    mailTitleText->SetText(mail.title);
    mailTypeText->SetText(Format(L10NMgr::GetText(28400003), L10NMgr::GetText(NameOf(mail.type))));
    int32_t left = (mail.sendTime + keptFor - TimerMgr::GetSeconds()) / daySeconds;
    // The gems of a month card wait for as long as it takes.
    expireDateText->SetText(mail.type == MailType::MonthlyCard ? "" : Format(L10NMgr::GetText(28400040), left));
    mailContentText->SetText(mail.content);

    bool hasRewards = !mail.rewardList.empty();
    view->area->SetSize({view->area->Size().x, hasRewards ? roomBesideRewards : roomForWords});
    rewards->SetActive(hasRewards);
    rewardList->Rows<MailRewardItem>(
        [rewards = mail.rewardList, isReceive = mail.isReceive](MailRewardItem& row, int32_t index) {
            row.Show(rewards[size_t(index)], isReceive);
        });
    rewardList->RefreshWrapContent(int32_t(mail.rewardList.size()), true);
    rewardList->MoveToTargetPosition(0);
}
