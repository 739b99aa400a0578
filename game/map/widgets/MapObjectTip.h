#pragma once
#include "engine/Names.h"

// A few words over a thing on the map. They fade at once.
class MapObjectTip : public Component {
public:
    static void Show(const std::string& text, Vec3 place);

    void Bind(Binder& binder) override;

private:
    Group* canvasGroup = nullptr;
    Label* tipText = nullptr;
};
