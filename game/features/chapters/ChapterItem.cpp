#include "game/features/chapters/ChapterItem.h"

#include "game/audio/SoundMgr.h"
#include "game/core/Timer.h"
#include "game/presentation/AnimEventTrigger.h"
#include "game/presentation/AnimSteps.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(ChapterItem)

constexpr int32_t underWayText = 20700001;

void ChapterItem::Created()
{
    itemButton->click.Add(this, [this] { Event_SelectObject.Raise(*this); });
    // Events in the animation bring the left and the right sword to the front in turn.
    swordAnimation->Get<AnimEventTrigger>()->OnCustomEventTrigger.Add(this, [this](const std::string& event) {
        if (event == "ChangeRightLayer") rightImage->SetLast();
        if (event == "ChangeLeftLayer") leftImage->SetLast();
    });
}

void ChapterItem::ComputeItemSize() { size = originSize = engine::Size.get(*itemButton->node); }

void ChapterItem::SetSelected(bool selected) { outline->node->SetActive(selected); }

void ChapterItem::SetTableData(const LevelData& row)
{
    tabledata = &row;
    nameText->SetText(row.name);
    icon->sprite = UISpriteAtlasMgr::LoadSprite(row.imagePath);
}

void ChapterItem::SetCacheData(ChapterRecords::Record record, bool isOpen)
{
    cacheData = std::move(record);
    ChapterItemRefreshUI();
    bool isChallenge = tabledata->challengeLevel;
    isPlaying = isOpen && cacheData->has_cache == 1;
    runingText->SetText(underWayText);
    for (Node* one : {icon->node, nameText->node}) one->SetActive(isOpen);
    lockedLogo->node->SetActive(!isOpen);
    for (Node* one : {runingText->node, swordAnimation}) one->SetActive(isPlaying);
    for (Node* one : {challengeBanner, sliderValue->node}) one->SetActive(isOpen && isChallenge);
    starGroup->SetActive(isOpen && !isChallenge && !tabledata->taskList.empty());
    const char* sprite = !isOpen ? "chapter_item_bg_locked" : isChallenge ? "chapter_item_bg1" : "chapter_item_bg";
    background->sprite = UISpriteAtlasMgr::LoadSprite(sprite);
}

void ChapterItem::ChapterItemRefreshUI()
{
    ResetAnimationChange();
    hand->SetActive(false);
    ShowStars();
}

void ChapterItem::ShowStars()
{
    int32_t filled = std::min(cacheData->str_count, int32_t(starImages.size()));
    for (size_t i = 0; i < starImages.size(); i++) {
        bool isFilled = int32_t(i) < filled;
        starImages[i]->sprite =
            UISpriteAtlasMgr::LoadSprite(isFilled ? "icon_chapter_star_filled" : "icon_chapter_star_empty");
    }
    sliderValue->SetValueWithOutAnimation(float(filled) / float(starImages.size()));
}

void ChapterItem::ResetAnimationChange()
{
    lockedLogo->node->SetAngles({});
    lockedLogo->node->SetScale(1);
    itemButton->node->SetScale(1);
    for (Image* picture : {background, icon}) Alpha.set(*picture, 1);
    Alpha.set(*nameText, 1);
    for (Image* star : starImages) star->node->SetScale(1);
}

// Lets up to three dots appear after the text, one by one.
void ChapterItem::Update()
{
    if (!isPlaying) return;
    playingTextTimer += Time::Delta();
    if (playingTextTimer <= 0.3f) return;
    playingTextTimer = 0;
    playingTextAnimIndex = (playingTextAnimIndex + 1) % 4;
    runingText->SetText(L10NMgr::GetText(underWayText) + std::string(size_t(playingTextAnimIndex), '.'));
}

// ---- unlocking

void ChapterItem::PlayUnlockChapterAnimation(std::function<void()> endCallback)
{
    Timer::AddDelayFunc(0.2f, Alive(this, [this, endCallback] { Unlock(endCallback); }));
}

// The lock shakes and swells, the card turns round, and its stars pop out of it.
void ChapterItem::Unlock(std::function<void()> endCallback)
{
    using engine::Scale;
    Node *lock = lockedLogo->node, *button = itemButton->node;
    lock->SetAngles({0, 0, -9});
    Sequence unlock;
    AppendSteps(unlock, lock, Rotation, {{0, 0.029f}});
    unlock.Wait(0.287f);
    AppendSteps(unlock, lock, Rotation, {{-5, 0.029f}, {4, 0.058f}, {0, 0.056f}});
    unlock.Append(Tweens::To(lock, Scale, 1.2f, 0.258f).Ease(Ease::OutBack));
    unlock.Append(Tweens::To(lock, Scale, 0.8f, 0.029f)).Join(Tweens::To(button, Scale, 1.07f, 0.029f));
    unlock.Append(Tweens::To(lock, Scale, 1, 0.058f)).Join(Tweens::To(button, Scale, 1.05f, 0.058f));
    unlock.Call(SoundMgr::PlayNormalCollection);
    unlock.Append(Tweens::To(button, Scale.y, 0.98f, 0.2f));
    unlock.Join(Tweens::To(button, Scale.x, 0.05f, 0.2f)).Join(Tweens::To(lock, Scale.x, 0.05f, 0.2f));
    unlock.Call(this, [this] { ShowUnlocked(); });
    unlock.Append(Tweens::To(button, Scale, 1, 0.116f));
    for (Image* picture : {background, icon}) unlock.Join(Tweens::To(picture, Alpha, 1, 0.116f));
    unlock.Join(Tweens::To(nameText, Alpha, 1, 0.116f));
    if (!tabledata->challengeLevel && !tabledata->taskList.empty()) {
        for (Image* star : starImages) unlock.Append(Tweens::To(star->node, Scale, 1, 0.116f));
    }
    if (endCallback) unlock.OnComplete(std::move(endCallback));
}

void ChapterItem::ShowUnlocked()
{
    background->sprite = UISpriteAtlasMgr::LoadSprite("chapter_item_bg");
    itemButton->node->SetScale({0.98f, 0.98f, 1});
    for (Image* picture : {background, icon}) Alpha.set(*picture, 0.5f);
    Alpha.set(*nameText, 0.5f);
    nameText->node->SetActive(true);
    icon->node->SetActive(true);
    lockedLogo->node->SetActive(false);
    sliderValue->node->SetActive(tabledata->challengeLevel);
    starGroup->SetActive(!tabledata->challengeLevel && !tabledata->taskList.empty());
    for (Image* star : starImages) star->node->SetScale(0);
}
