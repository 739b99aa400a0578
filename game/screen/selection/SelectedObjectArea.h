#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class MapObject;

// The plaque at the bottom of the main screen. It describes the map object that the player has selected, and has
// buttons to look the object up in the handbook, to sell it or to destroy it.
class SelectedObjectArea : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

private:
    void ShowItemDetailInformation(MapObject* object);
    void OnMapObjectDetailToggleButtonClick();
    void OnSelectedHandbookButtonClick();
    void OnSellObjectButtonClick();
    void OnDestroyObjectButtonClick();

    Group* mapObjectDetailContainer = nullptr;
    Node* words = nullptr;  // name and description; their width depends on how many buttons are shown
    CommonItemFrame* itemFrame = nullptr;
    Image* itemImage = nullptr;
    Label *mapObjectNameText = nullptr, *qualityLevelText = nullptr, *mapObjectDescText = nullptr;
    Image* mapobjectQuality = nullptr;
    Node* noTap = nullptr;                 // shown while nothing is selected
    Label* mapObjectNoDescText = nullptr;  // shown while nothing is selected
    Button *selectedHandbookButton = nullptr, *sellObjectButton = nullptr, *destoryObjectButton = nullptr;
    Label *sellObjectText = nullptr, *sellObjectPriceText = nullptr;
    Button* mapObjectDetailToggle = nullptr;
    Node* mapObjectDetailToggleArrow = nullptr;

    Ref<MapObject> selectedMapObject;
};
