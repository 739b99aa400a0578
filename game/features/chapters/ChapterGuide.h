#pragma once
#include <optional>

#include "engine/Names.h"
#include "game/map/grid/Point.h"

class ChapterTipHandObject;
class ClickToCollectTip;
class MapObject;

// Helps newcomers in chapters where there is something new to learn: a hand shows the next move, or a tip appears over
// an object.
class ChapterGuide {
public:
    void Begin();
    void TurnOn() { isOn = true; }  // for players who have read the island's story or its goal
    void End();
    void Update();
    void ResetIdleTime() { idleTime = 0; }  // hides a hand that only shows while the player hesitates

    struct Move {
        Point from, to;
        bool operator==(const Move&) const = default;
    };
    using Things = std::vector<MapObject*>;
    // The next move towards a merge of three: the third object moves next to two that lie side by side. If no two do,
    // the first object moves next to another one that has room beside it.
    static std::optional<Move> Join(const Things& things);

private:
    static std::optional<Move> NextMove();
    static std::optional<Move> ToDeadLand(const Things& things);
    void RefreshDoubleTapTip();

    bool isOn = false;
    std::optional<Move> move;
    float idleTime = 0;  // seconds since the last ResetIdleTime() or change of the next move
    Ref<ChapterTipHandObject> tipHand;
    Ref<ClickToCollectTip> doubleTapTip;
    bool knowsLight = false;  // the player has seen how to get light
};
