#pragma once
#include "engine/Names.h"

class ChestEnsurePanel;

// The chests that the player has won in chapters: a page of the window of all activities.
class ChapterChestUI : public Component {
public:
    void Created() override;
    void ShowUI();

    ListView* FIELD(scrollComponent);
    ChestEnsurePanel* FIELD(ensurePanel);
    // Where a chest flies to when it is opened away from the island.
    Node* FIELD(flyPos);

private:
    void RefreshContent();
    void ShowAnim(int32_t object, int32_t slot);
};
