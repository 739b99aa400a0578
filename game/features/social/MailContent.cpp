#include "game/features/social/MailContent.h"

#include "engine/scene/Area.h"
#include "game/core/TimerMgr.h"
#include "game/features/social/MailModel.h"
#include "game/features/social/MailRewardItem.h"
#include "game/tables/L10NMgr.h"

FIELDS(MailContent, Component, mailTitleText, mailTypeText, expireDateText, mailContentText, view, rewards, rewardList)

namespace {

constexpr int32_t daySeconds = 86400, keptFor = 15 * daySeconds;
constexpr float heightOfText = 300, heightAboveRewards = 170;

int32_t NameOf(MailType type)
{
    constexpr int32_t monthlyCard = 28400005, event = 28400007, theGame = 28400006;
    switch (type) {
        case MailType::MonthlyCard:
            return monthlyCard;
        case MailType::ActivityMail:
            return event;
        default:
            return theGame;
    }
}

}  // namespace

// Keeps the text's upper edge in place when its node shrinks to make room for rewards.
void MailContent::Created() { view->area->SetPivot({0.5f, 1}, engine::Area::Keep::Place); }

void MailContent::ShowMailInfo(const MailData& mail)
{
    constexpr int32_t from = 28400003, daysLeft = 28400040;
    mailTitleText->SetText(mail.title);
    mailTypeText->SetText(Format(L10NMgr::GetText(from), L10NMgr::GetText(NameOf(mail.type))));
    int32_t left = (mail.sendTime + keptFor - TimerMgr::GetSeconds()) / daySeconds;
    // Letters of a monthly card do not expire.
    expireDateText->SetText(mail.type == MailType::MonthlyCard ? "" : Format(L10NMgr::GetText(daysLeft), left));
    mailContentText->SetText(mail.content);

    bool hasRewards = !mail.rewardList.empty();
    view->area->SetSize({view->area->Size().x, hasRewards ? heightAboveRewards : heightOfText});
    rewards->SetActive(hasRewards);
    rewardList->Rows<MailRewardItem>(
        [rewards = mail.rewardList, isReceive = mail.isReceive](MailRewardItem& row, int32_t index) {
            row.Show(rewards[size_t(index)], isReceive);
        });
    rewardList->RefreshWrapContent(int32_t(mail.rewardList.size()), true);
    rewardList->MoveToTargetPosition(0);
}
