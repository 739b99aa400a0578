#include "game/features/activities/CheckStamp.h"

#include "game/audio/SoundMgr.h"
#include "game/features/activities/CheckStageRewardItem.h"
#include "game/features/activities/DailyCheckItem.h"
#include "game/features/activities/NoviceWelfareItem.h"

namespace {

constexpr Color stampColor = Color::Hex(0xA6DB53);

// Presses the stamp onto a day, where its mark stays.
template <class Day>
void Stamp(Sequence sequence, Day& day, Image* stamp)
{
    sequence.Append(Tweens::To(day.receivedBG, Scale, 1, 0.01f));
    auto lift = [&day, stamp] {
        stamp->SetColor(stampColor.WithAlpha(0));
        stamp->node->SetWorldPosition(day.node->WorldPosition());
        stamp->node->SetScale(6);  // larger ones, one after another, would flash over the whole window
        stamp->node->SetActive(true);
        day.canReceiveImage->SetActive(false);
    };
    sequence.Call(&day, Alive(stamp, lift));
    sequence.Append(Tweens::To(stamp->node, Scale, 1.5f, 0.13f)).Join(Tweens::To(stamp, Tint, stampColor, 0.13f));
    sequence.Call(&day, [&day] {
        day.receivedIcon->node->SetScale(1.5f);
        day.receivedIcon->node->SetActive(true);
    });
}

void EndStamping(Sequence sequence, Image* stamp, CheckStamp::Callback callback)
{
    sequence.OnComplete(stamp, [stamp] { stamp->node->SetActive(false); });
    if (callback) sequence.OnComplete(std::move(callback));
}

}  // namespace

void CheckStamp::PlayDailyCheckAnimation(DailyCheckItem& item, Image* itemIcon, Callback callback)
{
    item.receivedBG->SetScale(0);
    item.receivedBG->SetActive(true);
    item.doubleBg->SetActive(false);
    Sequence check;
    Stamp(check, item, itemIcon);
    EndStamping(check, itemIcon, std::move(callback));
}

void CheckStamp::PlayNoviceWalfareAnimation(const std::vector<NoviceWelfareItem*>& itemList, Image* itemIcon,
                                            Callback callback)
{
    Sequence check;
    for (NoviceWelfareItem* item : itemList) {
        check.Wait(0.1f).Call(item, [item] {
            item->receivedBG->SetScale(0);
            item->receivedBG->SetActive(true);
            SoundMgr::PlayCheck();
        });
        Stamp(check, *item, itemIcon);
    }
    EndStamping(check, itemIcon, std::move(callback));
}

void CheckStamp::PlayCheckStageRewardAnimation(const std::vector<CheckStageRewardItem*>& itemList)
{
    Sequence all;
    for (CheckStageRewardItem* item : itemList) {
        Image* flash = item->whiteImage;
        all.Wait(0.01f).Call(item, [item, flash] {
            item->canvas->alpha = 0;
            item->node->SetScale(10);
            item->node->SetActive(true);
            flash->SetColor(Color().WithAlpha(0.45f));
            flash->node->SetActive(true);
        });
        all.Append(Tweens::To(item->canvas, Alpha, 1, 0.1f)).Join(Tweens::To(item->node, Scale, 1, 0.1f));
        all.Join(Tweens::To(flash, Alpha, 0, 0.15f));
        all.Call(item, [flash] { flash->node->SetActive(false); }).Wait(0.03f);
    }
}
