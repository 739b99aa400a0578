#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class MapObject;

// The plaque at the foot of the main screen. It tells what the player has touched on the map, and offers to look it up,
// to sell it or to destroy it.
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
    void OnDestoryObjectButtonClick();

    Label* nameWhenFolded = nullptr;  // behind the container
    Group* mapObjectDetailContainer = nullptr;
    Node* words = nullptr;  // these take what the buttons leave
    CommonItemFrame* itemFrame = nullptr;
    Image* itemImage = nullptr;
    Label *mapObjectNameText = nullptr, *qualityLevelText = nullptr, *mapObjectDescText = nullptr;
    Image* mapobjectQuality = nullptr;
    Node* noTap = nullptr;  // these two show while nothing is selected
    Label* mapObjectNoDescText = nullptr;
    Button *selectedHandbookButton = nullptr, *sellObjectButton = nullptr, *destoryObjectButton = nullptr;
    Label *sellObjectText = nullptr, *sellObjectPriceText = nullptr;
    Button* mapObjectDetailToggle = nullptr;
    Node* mapObjectDetailToggleArrow = nullptr;

    Ref<MapObject> selectedMapObject;
};
