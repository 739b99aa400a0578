#pragma once
#include "engine/Names.h"

class AvatarComponent;
struct PlunderHistory;

// Somebody who was on the island while the player was away.
class PlunderInitialPromptItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Show(const PlunderHistory& raid);

private:
    AvatarComponent* avatarComponent = nullptr;
    Label *nameText = nullptr, *timeText = nullptr;
};
