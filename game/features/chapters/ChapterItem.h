#pragma once
#include "engine/Names.h"

struct LevelData;

// A chapter in the list of all chapters: locked, or with what has been reached in it.
class ChapterItem : public engine::VeliskWrapContentItem {
public:
    const LevelData* TableData() const { return tabledata; }
    void SetTableData(const LevelData& row);

    void Bind(Binder& binder) override;
    Image* outline = nullptr;  // of the chosen one
    Button* itemButton = nullptr;
    Image* background = nullptr;
    Image* icon = nullptr;
    Label* nameText = nullptr;
    Image* lockedLogo = nullptr;
    Node* starGroup = nullptr;
    std::vector<Image*> starImages;
    VeliskSlider* sliderValue = nullptr;  // of challenges, instead of stars

private:
    const LevelData* tabledata = nullptr;
};
