#pragma once
#include "engine/Names.h"
#include "game/presentation/ShowObjectData.h"

class CommonItemFrame;

// One reward in the popup of GetObjectUICtrl.
class GetObjectItem : public Component {
public:
    void RefreshUI(const ShowObjectData& data, float delay);
    const ShowObjectData& Data() const { return data; }

    CommonItemFrame* FIELD(frame);
    Image* FIELD(image);
    Label* FIELD(count);

private:
    ShowObjectData data;
    Tween pulsing;
};
