#pragma once
#include "engine/Names.h"

class AvatarComponent;
struct PlunderHistory;

// A row of PlunderInitialPromptUICtrl: a player who has raided the island.
class PlunderInitialPromptItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Show(const PlunderHistory& raid);

private:
    AvatarComponent* avatarComponent = nullptr;
    Label *nameText = nullptr, *timeText = nullptr;
};
