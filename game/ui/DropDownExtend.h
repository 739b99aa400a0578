#pragma once
#include "engine/Names.h"

// A choice whose opened list lies between other things: above its own panel, below what stands over that.
class DropDownExtend : public DropDown {
public:
    void Bind(Binder& binder) override;
    void SetSortOrderLayer(const std::string& sortLayer, int32_t orderLayer);

protected:
    void OnListCreated(Node& list) override;

private:
    std::string sortLayer = "UI";
    int32_t orderLayer = 0;
};
