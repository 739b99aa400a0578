#include "game/purse/PlunderDailyRewardShowItem.h"

#include "engine/input/Gestures.h"
#include "game/purse/ComUtil.h"

COMPONENT(PlunderDailyRewardShowItem)

namespace {

void Put(Image* image, Label* count, const PlunderDailyRewardShowItem::Content& content)
{
    image->node->SetActive(content.count > 0);
    if (content.count <= 0) return;
    image->sprite = ComUtil::GetSprite(content.sprite);
    count->SetText(Format("x{0}", content.count));
}

}  // namespace

void PlunderDailyRewardShowItem::Created()
{
    engine::Gestures::Event_FingerDown().Add(this, [this](const engine::Gesture&) {
        if (!engine::Pointers::AreOn(*node)) node->SetActive(false);
    });
}

void PlunderDailyRewardShowItem::Show(float place, const Content& first, const Content& second, const Content& object)
{
    Put(showImage1, countText, first);
    Put(showImage2, secondCount, second);
    Put(mapObjectImage, objectCount, object);
    Anchored.set(*node, {place, 80});
    node->SetActive(true);
    Tweens::To(node->Get<Group>(), Alpha, 1, 0.2f).From(0);
    Tweens::To(node, Scale, Vec3(1, 1, 1), 0.2f).From(Vec3());
}
