#pragma once
#include "game/features/squads/LineUpPage.h"

// The last page before a fight with the alliance's boss: who goes, which kind of dragon beats him, and the price.
class LeagueBossReadyUI : public LineUpPage {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Open();  // for the boss that the list has chosen

protected:
    const LineUp& Members() const override;
    const LineUpCandidates& Candidates() const override;
    void Filter(MonsterType type) override;
    bool Join(const LineUpDragon& dragon) override;
    void Leave(const LineUpDragon& dragon) override;
    Event<>& Renewed() override;

private:
    void Fight();
    void Close();

    Image* restraintIcon = nullptr;
    Label* refreshTimeText = nullptr;
    Button* costGemButton = nullptr;  // in the place of conserveButton, when the fight is not free
    Label* costGemText = nullptr;
};
