#include "game/features/shop/MonthlyRewardActivationUICtrl.h"

#include "game/audio/SoundMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(MonthlyRewardActivationUICtrl)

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
    (isForWeek ? desText : desNormolText)->SetText(isForWeek ? weeklyCardBeganText : monthlyCardBeganText);
    monthlyIconTranform->SetActive(false);
    passChapter->SetActive(false);
    monthlyIconTranform->SetScale(20);
    Alpha.set(*iconImage, 0);
    textParent->SetScale(0);
    textParent->GetOrAdd<Group>()->alpha = 0;
    PlayUIAnimation(panel, UIAnimationEnum::Appear).OnUIComplete([this] { PlayStamp(); });
    celebration = Run(Celebrate());
}

void MonthlyRewardActivationUICtrl::OnHide()
{
    celebration.Stop();
    stamp.Kill();
    UIBase::OnHide();
}

// The card falls onto the screen like a stamp; later its text swells up.
void MonthlyRewardActivationUICtrl::PlayStamp()
{
    Sequence all;
    all.Append(Tweens::To(monthlyIconTranform, Scale, 0.8f, 0.2f)).Join(Tweens::To(iconImage, Alpha, 1, 0.2f));
    AppendSteps(all, monthlyIconTranform, Scale, {{1.1f, 0.1f}, {1, 0.05f}});
    all.Wait(1.35f).Append(Tweens::To(textParent, Scale, 1.2f, 0.3f));
    all.Join(Tweens::To(textParent->Get<Group>(), Alpha, 1, 0.3f)).Append(Tweens::To(textParent, Scale, 1, 0.2f));
    stamp = all;
}

Routine MonthlyRewardActivationUICtrl::Celebrate()
{
    co_await Seconds(0.5f);
    SoundMgr::PlayMonthActivation();
    co_await Seconds(0.05f);
    monthlyIconTranform->SetActive(true);
    co_await Seconds(0.95f);
    passChapter->SetActive(true);
    co_await Seconds(2.5f);
    Hide();
}
