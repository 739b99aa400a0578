#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class FoldOutMenu;
class LineUpCandidates;
class PlunderLineItem;

// The base of the pages on which the player puts dragons into a line-up. A page shows the line-up's five places and its
// power, and below them the player's dragons, all or of one type. The derived class says which line-up it edits.
class LineUpPage : public Component {
public:
    void Created() override;

protected:
    virtual const LineUp& Members() const = 0;
    virtual const LineUpCandidates& Candidates() const = 0;
    virtual void Filter(MonsterType type) = 0;          // sets the type that Candidates lists; None lists all
    virtual bool Join(const LineUpDragon& dragon) = 0;  // false when there is no place left
    virtual void Leave(const LineUpDragon& dragon) = 0;
    virtual void MembersShown() {}  // called each time the places have been drawn
    // A dragon was taken out of the line-up, or has come to the island or left it.
    virtual Event<>& Renewed() = 0;

    void Begin();  // shows the line-up and the dragons of all types

    Button *FIELD(closeButton), *FIELD(attributeButton);
    Button* FIELD(conserveButton);  // ends the choice of dragons; the derived class decides what follows
    ListView* FIELD(monsterList);

private:
    void ShowMembers();
    void ShowList();
    void ShowType(MonsterType type);

    std::vector<PlunderLineItem*> FIELD(fiveLineUpButton);
    Label *FIELD(powerMountText), *FIELD(powerAdditionMountText);
    Button* FIELD(helpButton);
    Button* FIELD(filterButton);
    FoldOutMenu* FIELD(tagContentGroup);  // the menu of types
};
