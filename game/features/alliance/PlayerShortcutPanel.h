#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

class LeaguePlayerItem;

// The small menu beside a member in the list. It opens his profile, and lets the leader make him the new leader or
// expel him. A touch beside its buttons closes it.
class PlayerShortcutPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(LeaguePlayerItem& row);
    void Hide();

    Event<int32_t> Event_OnAppointButtonClick;

private:
    Image* background = nullptr;
    Label* nameText = nullptr;
    Button *moreInfoButton = nullptr, *appointButton = nullptr, *kickoutButton = nullptr;
    int32_t userID = 0;
};
