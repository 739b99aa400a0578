#pragma once
#include <vector>

namespace pack {

// Finds places for boxes on as few square pages as it takes. Each box goes as low as it can on the first page with
// room, so small ones fill what large ones left.
class Layout {
public:
    explicit Layout(int pageSize) : size(pageSize) {}

    struct Place {
        int page = 0, x = 0, y = 0;
    };
    Place Add(int width, int height);  // at most the size of a page

    int Pages() const { return int(pages.size()); }
    int UsedHeight(int page) const;

private:
    // The upper rim of what is placed so far, from left to right.
    struct Step {
        int x = 0, y = 0, width = 0;
    };
    using Skyline = std::vector<Step>;
    bool Fit(Skyline& skyline, int width, int height, Place& place) const;

    int size;
    std::vector<Skyline> pages;
};

}  // namespace pack
