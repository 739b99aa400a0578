#pragma once
#include "game/purse/ScoreAndExpBar.h"

// The score of a chapter, towards the one that makes the whole island bloom at the end.
class ChapterScoreBar : public ScoreAndExpBar {
public:
    void Bind(Binder& binder) override;
    void Created() override;

protected:
    void Refresh(float seconds) override;
};
