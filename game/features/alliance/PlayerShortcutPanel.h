#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

class LeaguePlayerItem;

// Stands beside a member and says what the player can do: look closer, and as leader, hand over or send away.
class PlayerShortcutPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(LeaguePlayerItem& row);
    void Hide();

    Event<int32_t> Event_OnAppointButtonClick;

private:
    Button* shade = nullptr;  // everything else: a press there closes it
    Image* background = nullptr;
    Label* nameText = nullptr;
    Button *moreInfoButton = nullptr, *appointButton = nullptr, *kickoutButton = nullptr;
    int32_t userID = 0;
};
