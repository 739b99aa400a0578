#include "game/features/shop/MonthlyRewardActivationUICtrl.h"

#include "game/audio/SoundMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(MonthlyRewardActivationUICtrl, UIBase, panel, monthlyIconTranform, passChapter, textParent, iconImage, desText,
       desNormolText)

constexpr int32_t weeklyCardBeganText = 31100014;
constexpr int32_t monthlyCardBeganText = 31100013;

void MonthlyRewardActivationUICtrl::Open(const std::string& picture, bool isForWeek)
{
    if (auto* panel = UIMgr::ShowUI<MonthlyRewardActivationUICtrl>(UIDef::MonthlyRewardActivationUI))
        panel->Fill(picture, isForWeek);
}

void MonthlyRewardActivationUICtrl::Fill(const std::string& picture, bool isForWeek)
{
    iconImage->sprite = UISpriteAtlasMgr::LoadSprite(picture);
    desText->node->SetActive(isForWeek);
    desNormolText->node->SetActive(!isForWeek);
    (isForWeek ? desText : desNormolText)
        ->SetText(L10NMgr::GetText(isForWeek ? weeklyCardBeganText : monthlyCardBeganText));
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
    celebration = Run(Celebrate());
}

void MonthlyRewardActivationUICtrl::OnHide()
{
    celebration.Stop();
    UIBase::OnHide();
}

// The card falls onto the screen like a stamp; then its text appears.
Routine MonthlyRewardActivationUICtrl::Celebrate()
{
    monthlyIconTranform->SetActive(false);
    passChapter->SetActive(false);
    textParent->SetScale(0);
    co_await Seconds(0.5f);
    SoundMgr::PlayMonthActivation();
    monthlyIconTranform->SetActive(true);
    monthlyIconTranform->SetScale(20);
    Tweens::To(iconImage, Alpha, 1, 0.2f).From(0);
    Tweens::To(monthlyIconTranform, Scale, 0.8f, 0.2f);
    co_await Seconds(0.2f);
    Tweens::To(monthlyIconTranform, Scale, 1, 0.15f).Ease(Ease::OutBack);
    co_await Seconds(0.8f);
    passChapter->SetActive(true);
    co_await Seconds(0.2f);
    Tweens::To(textParent, Scale, 1, 0.5f).Ease(Ease::OutBack);
    co_await Seconds(2.3f);
    Hide();
}
