#include "game/features/activities/NoviceWelfareContent.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/CheckStamp.h"
#include "game/features/activities/NoviceWelfareItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(NoviceWelfareContent)

void NoviceWelfareContent::Created()
{
    receiveNoviceButton->click.Add(this, &NoviceWelfareContent::OnReceiveButtonClick);
}

void NoviceWelfareContent::RefreshUI()
{
    ResetAnimationMember();
    noviceAnimationIcon->node->SetActive(false);
    // The last of these days may have ended while the panel was open.
    if (!CheckActivityModel::IsNovice()) return RefreshReceiveNoviceButtonStatus();
    constexpr int32_t todaysSavings = 29100014;
    const auto& days = CheckActivityModel::NoviceList();
    int32_t today = CheckActivityModel::CurrentCheckIndex();
    bool hasToday = today >= 0 && size_t(today) < days.size();
    todayReward->SetText(hasToday ? Format(savedToday, L10NMgr::GetText(todaysSavings), days[size_t(today)]->diamond,
                                           ComUtil::Expression_Gem)
                                  : "");
    for (size_t i = 0; i < noviceWelfareReward.size(); i++) {
        noviceWelfareReward[i]->node->SetActive(i < days.size());
        if (i < days.size()) noviceWelfareReward[i]->SetData(days[i]);
    }
    RefreshNoviceBank(CheckActivityModel::NoviceBank());
    RefreshReceiveNoviceButtonStatus();
}

void NoviceWelfareContent::RefreshReceiveNoviceButtonStatus()
{
    constexpr int32_t claim = 29100008, claimed = 29100009;
    bool canReceive = CheckActivityModel::JudgeCanReceiveNoviceWelfare();
    UIUtil::Tint(receiveNoviceImage, Color::Hex(canReceive ? 0x86A15C : 0x6A6A6A));
    receiveNoviceText->SetText(canReceive ? claim : claimed);
}

void NoviceWelfareContent::RefreshNoviceBank(int32_t diamonds)
{
    const int32_t digits[] = {diamonds / 100, diamonds / 10 % 10, diamonds % 10};
    for (size_t i = 0; i < diamondDigits.size() && i < std::size(digits); i++) {
        Anchored.y.set(*diamondDigits[i]->node, 0);
        Anchored.y.set(*diamondNextDigits[i]->node, -40);
        diamondDigits[i]->SetText(engine::ToText(digits[i]));
    }
}

void NoviceWelfareContent::ResetAnimationMember()
{
    constexpr float above = 240;
    for (Node* diamond : animationArray) {
        diamond->SetActive(false);
        Anchored.y.set(*diamond, above);
        diamond->SetAngles({});
    }
    pig->SetScale(1);
}

void NoviceWelfareContent::OnReceiveButtonClick()
{
    constexpr int32_t takenTodayText = 25400005;
    if (!CheckActivityModel::JudgeCanReceiveNoviceWelfare()) {
        return AnimMgr::PlayThirdLevelTip(takenTodayText);
    }
    std::vector<int32_t> days = CheckActivityModel::GetNoviceCanReceiveIndex();
    const int32_t before = CheckActivityModel::NoviceBank();
    CheckActivityModel::ReceiveNoviceWelfare(
        Alive(this, [this, days, before](const std::vector<CommonRewardData>& rewards) {
            int32_t after = CheckActivityModel::NoviceBank();
            RefreshReceiveNoviceButtonStatus();
            std::vector<NoviceWelfareItem*> items;
            for (int32_t day : days) {
                if (size_t(day) >= noviceWelfareReward.size()) continue;
                items.push_back(noviceWelfareReward[size_t(day)]);
                items.back()->PlayCanReceiveAnimation(false);
            }
            CommonObjectMgr::GetObjectCtrl()->ShowUI(
                ShowObjectData::ConverFromCommonRewardData(rewards),
                Alive(this, [this, items, before, after] { PlayReceived(items, before, after); }));
            AnalyticsModel::UserDefineEvent(SelfEvent::NoviceWelfare_ReceiveReward_Day,
                                            engine::ToText(CheckActivityModel::CurrentCheckIndex()));
            AnalyticsModel::UserDefineEvent(SelfEvent::NoviceWelfare_ReceiveReward_FromPanel);
        }));
}

void NoviceWelfareContent::PlayReceived(const std::vector<NoviceWelfareItem*>& items, int32_t before, int32_t after)
{
    CheckStamp::PlayNoviceWalfareAnimation(items, noviceAnimationIcon);
    if (after <= before) return RefreshNoviceBank(after);
    AnimMgr::PlayNoviceBackAnimation(animationArray, pig, Alive(this, [this, before, after] {
                                         ResetAnimationMember();
                                         std::array<AnimMgr::Reel, 3> reels;
                                         for (size_t i = 0; i < reels.size(); i++) {
                                             reels[i] = {diamondDigits[i], diamondNextDigits[i]};
                                         }
                                         AnimMgr::PlaySlotMachineAnimation(before, after, reels);
                                     }));
}
