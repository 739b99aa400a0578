#include "game/purse/PlunderDailyRewardShowItem.h"

#include "engine/input/Gestures.h"
#include "game/purse/ComUtil.h"

FIELDS(PlunderDailyRewardShowItem, Component, showImage1, showImage2, mapObjectImage, countText)

namespace {

void Put(Image* image, std::string_view name)
{
    image->node->SetActive(!name.empty());
    if (!name.empty()) image->sprite = ComUtil::GetSprite(name);
}

}  // namespace

void PlunderDailyRewardShowItem::Created()
{
    engine::Gestures::Event_FingerDown().Add(this, [this](const engine::Gesture&) {
        if (!engine::Pointers::AreOn(*node)) node->SetActive(false);
    });
}

void PlunderDailyRewardShowItem::Show(float place, std::string_view first, std::string_view second,
                                      std::string_view object, int32_t count)
{
    Put(showImage1, first);
    Put(showImage2, second);
    Put(mapObjectImage, object);
    countText->node->SetActive(count > 0);
    countText->SetText(Format("x{0}", count));
    Anchored.set(*node, {place, 80});
    node->SetActive(true);
    Tweens::To(node->Get<Group>(), Alpha, 1, 0.2f).From(0);
    Tweens::To(node, Scale, Vec3(1, 1, 1), 0.2f).From(Vec3());
}
