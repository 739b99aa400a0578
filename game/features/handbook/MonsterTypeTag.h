#pragma once
#include "engine/Names.h"

enum class MonsterType : int32_t;

// A tab in the list of dragons, for one kind or for all kinds.
class MonsterTypeTag : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    bool IsClick() const { return isClick; }
    void SetIsClick(bool on);  // shows whether this tab is the selected one
    MonsterType Type() const { return MonsterType(type); }

    Event<MonsterTypeTag&> Event_OnTagButtonClick;

private:
    int32_t type = 0;  // set by the template
    bool isClick = false;
    Button* tagButton = nullptr;
    Image *image = nullptr, *tagImage = nullptr;
    Label* tagText = nullptr;
};
