#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class FoldOutMenu;
class LineUpCandidates;
class PlunderLineItem;

// Where the player puts dragons into a line-up: its five places, how strong they are, and a list of all dragons, which
// can be of one type alone. Those who have joined lead it. Whose line-up it is, the page's own class says.
class LineUpPage : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

protected:
    virtual const LineUp& Members() const = 0;
    virtual const LineUpCandidates& Candidates() const = 0;
    virtual void Filter(MonsterType type) = 0;          // the candidates
    virtual bool Join(const LineUpDragon& dragon) = 0;  // false when there is no place left
    virtual void Leave(const LineUpDragon& dragon) = 0;
    virtual void MembersShown() {}
    virtual Event<>& Renewed() = 0;  // somebody came or went meanwhile, and the line-up is as it was saved

    void Begin();  // shows the members, and all others behind them

    Button *closeButton = nullptr, *conserveButton = nullptr, *attributeButton = nullptr;
    ListView* monsterList = nullptr;

private:
    void ShowMembers();
    void ShowList();
    void Choose(MonsterType type);

    std::vector<PlunderLineItem*> fiveLineUpButton;
    Label *powerMountText = nullptr, *powerAdditionMountText = nullptr;
    Button* helpButton = nullptr;
    Button* filterButton = nullptr;
    FoldOutMenu* tagContentGroup = nullptr;  // of the types
};
