#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/BindableComponent.h"
#include "engine/scene/Fields.h"

namespace engine {

class Label;

// The base of the rows of a VeliskWrapContent, which shows other data in the same row objects while it scrolls. A row
// knows the index of the data that it shows at the moment, and its own size.
class VeliskWrapContentItem : public BindableComponent {
public:
    virtual int32_t Index() const { return index; }
    virtual void SetIndex(int32_t index) { this->index = index; }

    Vec2 Size();
    // Stores a new size and tells the list, which moves the rows behind this one.
    void SetOwnSize(Vec2 size);
    // Scales the row to a width. The list is not told.
    void SetSize(Vec2 size);
    void Scale(float scale);
    Vec2 Position() const;

    // In a gallery: the distance from the middle of the view. 1 is half the length of the view, and rows before the
    // middle have negative numbers.
    float relativePosToCenter = 0;
    Event<int32_t, Vec2> Event_OnWrapContentItemSizeChanged;

protected:
    // Measures the row with everything in it.
    virtual void ComputeItemSize();
    void CheckSize();

    int32_t index = -1;
    Vec2 originSize, size;
    bool isSizeKnown = false;
};

// A row that mixes words and inline pictures.
class VeliskWrapContentForMixingItem : public VeliskWrapContentItem {
public:
    virtual void Refresh() {}

    std::vector<Label*> FIELD(MixingText);
};

}  // namespace engine
