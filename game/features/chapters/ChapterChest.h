#pragma once
#include "engine/Names.h"

// A small picture of the chests that the player has won in chapters: the unlocked slots and the chests in them. The
// words below ask for a tap while one waits to be unlocked or opened.
class ChapterChest : public Component {
public:
    void Created() override;
    void Refresh();

    std::vector<Node*> FIELD(slots);
    std::vector<Image*> FIELD(slotImages);
    Label* FIELD(chestWords);
};
