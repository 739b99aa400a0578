#pragma once
#include "game/features/squads/LineUpPage.h"

// The last page before a fight with a boss: the line-up, the type of dragon that beats the boss, and the price.
class LeagueBossReadyUI : public LineUpPage {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Open();  // for the boss of LeagueBossUIModel::Chosen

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
    Button* costGemButton = nullptr;  // shown instead of conserveButton when the fight costs gems
    Label* costGemText = nullptr;
};
