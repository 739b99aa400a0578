#include "game/purse/ActiveBars.h"

#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyBar.h"
#include "game/purse/ScoreAndExpBar.h"

namespace {

using BarsByCurrency = std::map<int32_t, Ref<Counter>>;
PerGame<std::map<GameState, BarsByCurrency>> S;

// The developers' test map has the same screen as chapters.
GameState ScreenOf(GameState mode) { return mode == GameState::TestChapter ? GameState::LevelModel : mode; }

}  // namespace

Counter* ActiveBars::Find(int32_t currency)
{
    const BarsByCurrency& bars = S()[ScreenOf(GlobalVariable::GameState())];
    auto found = bars.find(currency);
    return found == bars.end() ? nullptr : found->second.Get();
}

void ActiveBars::SetBars(GameState mode, const Node* screen, ScoreAndExpBar* points)
{
    BarsByCurrency bars{{DirectModificationDataID::Exp, points}};
    for (CurrencyBar* bar : screen->GetAllWithin<CurrencyBar>()) bars[bar->currency] = bar;
    S()[ScreenOf(mode)] = std::move(bars);
}

void ActiveBars::Replace(CurrencyBar* bar) { S()[ScreenOf(GlobalVariable::GameState())][bar->currency] = bar; }
