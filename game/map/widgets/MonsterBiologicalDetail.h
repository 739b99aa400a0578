#pragma once
#include "engine/Names.h"

class MapObject;
class MonsterShowcase;

// Shows one of the player's dragons beside the list of all of them. The panel with that list handles the button that
// changes the dragon's name.
class MonsterBiologicalDetail : public Component {
public:
    void Created() override;

    void Init(const MapObject& monster);
    void InitName(const MapObject& monster);  // shows the dragon's new name

    Event<> Event_OnChangeNameButtonClick, Event_OnBiologicalDetailOKButtonClick;

private:
    void OnBiologicalDetailOKButtonClick();

    MonsterShowcase* FIELD(monsterPanel);
    Button *FIELD(changeNameButton), *FIELD(okButton);
};
