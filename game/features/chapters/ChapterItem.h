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

    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    Image* outline = nullptr;  // frame of the selected chapter
    Button* itemButton = nullptr;
    Image* background = nullptr;
    Image* icon = nullptr;
    Label* nameText = nullptr;
    Image* lockedLogo = nullptr;
    Node* starGroup = nullptr;
    std::vector<Image*> starImages;
    VeliskSlider* sliderValue = nullptr;  // shown for challenges, instead of stars
    Node* challengeBanner = nullptr;
    Node* swordAnimation = nullptr;  // shown while the player can continue a run here
    Node *leftImage = nullptr, *rightImage = nullptr;
    Label* runingText = nullptr;
    Node* hand = nullptr;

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
