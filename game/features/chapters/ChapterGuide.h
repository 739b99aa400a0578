#pragma once
#include <optional>

#include "engine/Names.h"
#include "game/map/grid/Point.h"

class ChapterTipHandObject;
class ClickToCollectTip;
class MapObject;

// Helps newcomers on the islands where something new is to be learnt: a hand makes the next move, or a word stands over
// a thing.
class ChapterGuide {
public:
    void Begin();
    void Resume() { isOn = true; }  // for those who asked for the island's story again
    void End();
    void Update();

    struct Move {
        Point from, to;
        bool operator==(const Move&) const = default;
    };
    using Things = std::vector<MapObject*>;
    // Brings the third to two that lie side by side, or else the first to the next one that has room beside it.
    static std::optional<Move> Join(const Things& things);

private:
    static std::optional<Move> NextMove();
    static std::optional<Move> BesideSleeper(const Things& things);
    void ShowWords();

    bool isOn = false;
    std::optional<Move> move;
    float idleTime = 0;  // since the next move was another one
    Ref<ChapterTipHandObject> tipHand;
    Ref<ClickToCollectTip> words;
    bool knowsLight = false;  // has once tapped some out of its source
};
