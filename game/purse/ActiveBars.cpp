#include "game/purse/ActiveBars.h"

#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/purse/GemBar.h"
#include "game/purse/GoldBar.h"
#include "game/purse/ScoreAndExpBar.h"
#include "game/purse/StoneBar.h"

namespace {

struct Bars {
    Ref<GoldBar> gold;
    Ref<StoneBar> stone;
    Ref<GemBar> gem;
    Ref<ScoreAndExpBar> score;
};
PerGame<std::map<GameState, Bars>> S;

// A chapter that is only tried out has the screen of all chapters.
GameState ScreenOf(GameState mode) { return mode == GameState::TestChapter ? GameState::LevelModel : mode; }

const Bars& Active() { return S()[ScreenOf(GlobalVariable::GameState())]; }

}  // namespace

GoldBar* ActiveBars::ActiveGoldBar() { return Active().gold.Get(); }
StoneBar* ActiveBars::ActiveStoneBar() { return Active().stone.Get(); }
GemBar* ActiveBars::ActiveGemBar() { return Active().gem.Get(); }
ScoreAndExpBar* ActiveBars::ActiveScoreAndExpBar() { return Active().score.Get(); }

void ActiveBars::SetBars(GameState mode, GoldBar* gold, StoneBar* stone, GemBar* gem, ScoreAndExpBar* score)
{
    S()[ScreenOf(mode)] = {gold, stone, gem, score};
}
