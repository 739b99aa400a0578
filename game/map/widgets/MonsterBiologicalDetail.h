#pragma once
#include "engine/Names.h"

class MapObject;
class MonsterShowcase;

// One of the player's own monsters, shown beside the list of them all. Whoever shows the list offers a new name.
class MonsterBiologicalDetail : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Init(const MapObject& monster);
    void InitName(const MapObject& monster);  // it has got a new one

    Event<> Event_OnChangeNameButtonClick, Event_OnBiologicalDetailOKButtonClick;

private:
    void OnBiologicalDetailOKButtonClick();

    MonsterShowcase* monsterPanel = nullptr;
    Button *changeNameButton = nullptr, *okButton = nullptr;
};
