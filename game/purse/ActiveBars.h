#pragma once
#include <cstdint>

namespace engine {
class Node;
}
class Counter;
class CurrencyBar;
class ScoreAndExpBar;
enum class GameState;

// The currency and score bars on the screen of the current game mode, such as island, chapter or raid. Icons of gained
// currencies fly to them.
class ActiveBars {
public:
    // The bar that counts a currency, by its id in DirectModificationDataID. Null where the screen has none.
    static Counter* Find(int32_t currency);

    // Called by the screen of each game mode when it is created, and by that of chapters before each run. Takes all
    // currency bars below the screen's node. points is the bar of experience, or of a chapter's or festival's points;
    // Find returns it for DirectModificationDataID::Exp.
    static void SetBars(GameState mode, const engine::Node* screen, ScoreAndExpBar* points = nullptr);
    // Called by a page that covers the present screen and has its own bar, until the screen sets its bars again.
    static void Replace(CurrencyBar* bar);
};
