#include "game/features/mail/MailContentInterface.h"

#include "engine/scene/Area.h"
#include "game/core/TimerMgr.h"
#include "game/features/mail/MailModel.h"
#include "game/purse/MailRewardItem.h"
#include "game/purse/PlunderRewardUI.h"
#include "game/tables/L10NMgr.h"

FIELDS(MailContentInterface, Component, mailTitleText, mailTypeText, expireDateText, mailContentText, view, rewards,
       rewardItemList, showAllRewardButton)

namespace {

constexpr int32_t daySeconds = 86400, keptFor = 15 * daySeconds;
constexpr float heightOfText = 348, heightAboveRewards = 208;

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
void MailContentInterface::Created()
{
    view->area->SetPivot({0.5f, 1}, engine::Area::Keep::Place);
    showAllRewardButton->click.Add(this, [this] { PlunderRewardUI::Open(Words::AllPrizes, allRewards); });
}

void MailContentInterface::ShowMailInfo(const MailData& mail)
{
    constexpr int32_t from = 28400003, daysLeft = 28400040;
    mailTitleText->SetText(mail.title);
    mailTypeText->SetText(from, L10NMgr::GetText(NameOf(mail.type)));
    int64_t left = (mail.sendTime + keptFor - TimerMgr::GetSeconds()) / daySeconds;
    expireDateText->SetText(daysLeft, left);
    mailContentText->SetText(mail.content);

    bool hasRewards = !mail.rewardList.empty();
    view->area->SetSize({view->area->Size().x, hasRewards ? heightAboveRewards : heightOfText});
    rewards->SetActive(hasRewards);
    for (size_t i = 0; i < rewardItemList.size(); i++) {
        const bool isThere = i < mail.rewardList.size();
        rewardItemList[i]->node->SetActive(isThere);
        if (isThere) rewardItemList[i]->Show(mail.rewardList[i], mail.isReceive);
    }
    showAllRewardButton->node->SetActive(mail.rewardList.size() > rewardItemList.size());
    allRewards = {};
    for (const CommonRewardData& reward : mail.rewardList) allRewards[reward.rewardID] += reward.rewardCount;
}
