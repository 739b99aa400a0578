#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/BindableComponent.h"

namespace engine {

class Area;
class Label;

// The base of every row of a recycling list: it knows which data row it shows at the moment, and its size.
class VeliskWrapContentItem : public BindableComponent {
public:
    void Bind(Binder& binder) override;

    virtual int32_t Index() const { return index; }
    virtual void SetIndex(int32_t index) { this->index = index; }

    Vec2 Size();
    // Tells the list, which moves the rows behind this one.
    void SetOwnSize(Vec2 size);
    // Stretches the row to a width, and tells nobody.
    void SetSize(Vec2 size);
    void Scale(float scale);
    Vec2 Position() const;

    float relativePosToCenter = 0;  // in a gallery: half views from its middle, signed
    Event<int32_t, Vec2> Event_OnWrapContentItemSizeChanged;

protected:
    // Measures the row with everything in it.
    virtual void ComputeItemSize();
    void CheckSize();

    int32_t index = -1;
    Vec2 originSize, size;
    bool sizeCacluated = false;
};

// A row that mixes words and inline pictures.
class VeliskWrapContentForMixingItem : public VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    virtual void Refresh() {}

    std::vector<Label*> MixingText;
};

}  // namespace engine
