#include "game/devtools/BuildGrid_Test.h"

#include <deque>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/input/Gestures.h"

COMPONENT(BuildGrid_Test)

namespace {

// For each shape, where its other cells may lie beside the first one, in the order in which these places are tried.
const std::vector<std::vector<Point>> variants[] = {
    {{}},
    {{{1, 0}}, {{-1, 0}}},
    {{{0, -1}}, {{0, 1}}},
    {{{0, 1}, {1, 1}, {1, 0}}, {{-1, 0}, {-1, 1}, {0, 1}}, {{1, 0}, {1, -1}, {0, -1}}, {{-1, 0}, {-1, -1}, {0, -1}}},
};

bool IsOnBoard(Point cell)
{
    return cell.x >= 0 && cell.y >= 0 && cell.x < BuildGrid_Test::side && cell.y < BuildGrid_Test::side;
}

}  // namespace

void BuildGrid_Test::Created()
{
    constexpr int32_t blocked = 29;  // percent of the cells
    const float size = board->area->Size().x / side;
    for (int32_t x = 0; x < side; x++) {
        for (int32_t y = 0; y < side; y++) {
            int32_t ground = engine::Random::Shared().Int(0, 100);
            terrainState[size_t(x)][size_t(y)] = ground < 65 ? 2 : ground < 80 ? 1 : 0;
            mgsArray[size_t(x)][size_t(y)] = engine::Random::Shared().Int(0, 100) < blocked ? Blocked : Free;
            Node* item = board->AddChild(Point(x, y).ToString());
            item->MakeArea().SetSize({size - 2, size - 2});
            item->area->SetAnchored({(float(x) + 0.5f - side / 2.f) * size, (float(y) + 0.5f - side / 2.f) * size});
            items.push_back(item->Add<Image>());
        }
    }
    checkButton->click.Add(this, &BuildGrid_Test::CheckButtonClick);
    engine::Gestures::Event_FingerDown().Add(this, [this](const engine::Gesture&) { Show(); });
}

void BuildGrid_Test::Show()
{
    for (size_t i = 0; i < items.size(); i++) {
        constexpr Color colours[] = {{1, 1, 1}, {0, 0, 0}, {1, 0, 0}};
        items[i]->SetColor(colours[mgsArray[i / side][i % side]]);
    }
}

// Tries the cell in the input field, then searches outwards from it. Obstacles do not stop the search.
void BuildGrid_Test::CheckButtonClick()
{
    std::vector<std::string> words = engine::text::Split(inputOne->Text(), ',');
    auto x = engine::text::ToInt(words[0]), y = words.size() > 1 ? engine::text::ToInt(words[1]) : std::nullopt;
    auto shape = engine::text::ToInt(inputTwo->Text());
    if (!x || !y || !shape) return;
    allFindPostion.clear();
    std::vector<Point> seen;
    std::deque<Point> next{{*x, *y}};
    while (!next.empty()) {
        Point from = next.front();
        next.pop_front();
        for (Point way : {Point(0, 0), Point(0, 1), Point(0, -1), Point(-1, 0), Point(1, 0)}) {
            Point cell = from + way;
            if (!IsOnBoard(cell) || std::find(seen.begin(), seen.end(), cell) != seen.end()) continue;
            if (FindPostion(cell, *shape)) return;
            seen.push_back(cell);
            next.push_back(cell);
        }
    }
}

bool BuildGrid_Test::FindPostion(Point cell, int32_t shape)
{
    if (shape < 0 || shape >= int32_t(std::size(variants))) return false;
    for (const std::vector<Point>& others : variants[shape]) {
        std::vector<Point> cells{cell};
        for (Point other : others) cells.push_back(cell + other);
        bool fits = std::all_of(cells.begin(), cells.end(), [this](Point one) {
            return IsOnBoard(one) && mgsArray[size_t(one.x)][size_t(one.y)] == Free;
        });
        if (!fits) continue;
        for (Point one : cells) mgsArray[size_t(one.x)][size_t(one.y)] = Placed;
        allFindPostion = std::move(cells);
        return true;
    }
    return false;
}
