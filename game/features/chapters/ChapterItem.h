#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

struct LevelData;

// A chapter in the list of all chapters: locked, or with the player's results.
class ChapterItem : public engine::VeliskWrapContentItem {
public:
    const LevelData* TableData() const { return tabledata; }
    void SetTableData(const LevelData& row);
    const ChapterRecords::Record& CacheData() const { return cacheData; }
    void SetCacheData(ChapterRecords::Record record, bool isOpen);  // redraws everything
    // Shows the stars, and undoes what the unlock animation has changed.
    void ChapterItemRefreshUI();
    void SetSelected(bool selected);
    void PlayUnlockChapterAnimation(std::function<void()> endCallback = {});

    Event<ChapterItem&> Event_SelectObject;

    void Created() override;
    void Update() override;

    Image* FIELD(outline);  // frame of the selected chapter
    Button* FIELD(itemButton);
    Image* FIELD(background);
    Image* FIELD(icon);
    Label* FIELD(nameText);
    Image* FIELD(lockedLogo);
    Node* FIELD(starGroup);
    std::vector<Image*> FIELD(starImages);
    VeliskSlider* FIELD(sliderValue);  // shown for challenges, instead of stars
    Node* FIELD(challengeBanner);
    Node* FIELD(swordAnimation);  // shown while the player can continue a run here
    Node *FIELD(leftImage), *FIELD(rightImage);
    Label* FIELD(runingText);
    Node* FIELD(hand);

protected:
    void ComputeItemSize() override;

private:
    void ResetAnimationChange();
    void ShowStars();
    void Unlock(std::function<void()> endCallback);
    void ShowUnlocked();

    const LevelData* tabledata = nullptr;
    ChapterRecords::Record cacheData;
    bool isPlaying = false;  // the player can continue a run here
    float playingTextTimer = 0;
    int32_t playingTextAnimIndex = 0;
};
