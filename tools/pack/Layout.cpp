#include "tools/pack/Layout.h"

#include <algorithm>

namespace pack {

Layout::Place Layout::Add(int width, int height)
{
    Place place;
    for (Skyline& page : pages) {
        if (Fit(page, width, height, place)) return place;
        ++place.page;
    }
    pages.push_back({{0, 0, size}});
    Fit(pages.back(), width, height, place);
    return place;
}

int Layout::UsedHeight(int page) const
{
    int highest = 0;
    for (const Step& step : pages[page]) highest = std::max(highest, step.y);
    return highest;
}

bool Layout::Fit(Skyline& skyline, int width, int height, Place& place) const
{
    int lowest = size - height + 1;
    for (size_t i = 0; i < skyline.size() && skyline[i].x + width <= size; ++i) {
        int y = 0;
        for (size_t j = i; j < skyline.size() && skyline[j].x < skyline[i].x + width; ++j)
            y = std::max(y, skyline[j].y);
        if (y >= lowest) continue;
        lowest = y;
        place.x = skyline[i].x, place.y = y;
    }
    if (lowest > size - height) return false;

    // The new step replaces all steps that now lie below the box.
    Skyline next;
    int end = place.x + width;
    for (const Step& step : skyline) {
        if (step.x == place.x) next.push_back({place.x, place.y + height, width});
        int from = std::clamp(step.x, place.x, end), to = std::clamp(step.x + step.width, place.x, end);
        if (from == to)
            next.push_back(step);
        else if (step.x + step.width > end)
            next.push_back({end, step.y, step.x + step.width - end});
    }
    skyline = std::move(next);
    return true;
}

}  // namespace pack
