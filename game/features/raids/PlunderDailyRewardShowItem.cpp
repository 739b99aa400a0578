#include "game/features/raids/PlunderDailyRewardShowItem.h"

#include "game/purse/ComUtil.h"
#include "game/ui/EventTriggerListener.h"

FIELDS(PlunderDailyRewardShowItem, Component, closeArea, showImage1, showImage2, mapObjectImage, countText)

namespace {

void Put(Image* image, std::string_view name)
{
    image->node->SetActive(!name.empty());
    if (!name.empty()) image->sprite = ComUtil::GetSprite(name);
}

}  // namespace

void PlunderDailyRewardShowItem::Created()
{
    closeArea->onDown.Add(this, [this](Node*) { node->SetActive(false); });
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
