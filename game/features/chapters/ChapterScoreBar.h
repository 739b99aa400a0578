#pragma once
#include "game/purse/ScoreAndExpBar.h"

// Shows the score of a chapter. When the bar is full, trees grow on most free cells at the end.
class ChapterScoreBar : public ScoreAndExpBar {
public:
    void Bind(Binder& binder) override;
    void Created() override;

protected:
    void Refresh(float seconds) override;
};
