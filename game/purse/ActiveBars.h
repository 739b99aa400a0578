#pragma once

class GemBar;
class GoldBar;
class ScoreAndExpBar;
class StoneBar;
enum class GameState;

// The counters of the game mode that is on: what the player gains anywhere flies to them. Null in modes without one.
class ActiveBars {
public:
    static GoldBar* ActiveGoldBar();
    static StoneBar* ActiveStoneBar();
    static GemBar* ActiveGemBar();
    static ScoreAndExpBar* ActiveScoreAndExpBar();

    // By the screen of a mode, once it has them.
    static void SetBars(GameState mode, GoldBar* gold, StoneBar* stone, GemBar* gem, ScoreAndExpBar* score);
};
