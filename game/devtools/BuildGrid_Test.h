#pragma once
#include <array>

#include "engine/Names.h"
#include "game/map/grid/Point.h"

// A trial of the search for the nearest free place for an object, on a board with random obstacles:
// ./play --panel BuildGrid_Test
class BuildGrid_Test : public Component {
public:
    enum FindObejctShapeEnum { Shape1_1, Shape1_2, Shape2_1, Shape2_2 };

    void Created() override;

    void CheckButtonClick();  // searches from the cell and for the shape that are written in the input fields
    // Whether the cell has ground. The search ignores this.
    bool CheckObjectPostion(Point cell) const { return terrainState[size_t(cell.x)][size_t(cell.y)] > 0; }
    // The cells that the last search has found; empty when there was no room. They count as taken from then on.
    std::vector<Point> allFindPostion;

    static constexpr int32_t side = 20;
    enum Occupancy { Free, Blocked, Placed };
    std::array<std::array<Occupancy, side>, side> mgsArray{};    // by x, then y
    std::array<std::array<int32_t, side>, side> terrainState{};  // 2 and 1 are ground

private:
    bool FindPostion(Point cell, int32_t shape);
    void Show();  // at each press, so a place that was just found shows at the next one

    InputField *FIELD(inputOne), *FIELD(inputTwo);
    Button* FIELD(checkButton);
    Node* FIELD(board);
    std::vector<Image*> items;
};
