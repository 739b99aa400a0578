#pragma once
#include "engine/Names.h"
#include "game/presentation/ShowObjectData.h"

class CommonItemFrame;

// One reward in the popup of GetObjectUICtrl.
class GetObjectItem : public Component {
public:
    void Bind(Binder& binder) override;

    void RefreshUI(const ShowObjectData& data, float delay);
    const ShowObjectData& Data() const { return data; }

    CommonItemFrame* frame = nullptr;
    Image* image = nullptr;
    Label* count = nullptr;

private:
    ShowObjectData data;
    Tween pulsing;
};
