#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class MapObject;

// The plaque that describes the selected object in chapters and festivals. Its buttons destroy the object and look it
// up in the handbook. The screen around the plaque tells it what is selected.
class MapObjectDetail : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowItemDetailInformation(MapObject* mapObject);  // null when nothing is selected

private:
    void OnHandbookButtonClick();
    void OnDestroyButtonClick();

    Button *backButton = nullptr, *destroyButton = nullptr, *handbookButton = nullptr;
    Node* directionIcon = nullptr;  // on the back button
    Group* content = nullptr;
    Node *haveObject = nullptr, *noObject = nullptr, *words = nullptr;
    CommonItemFrame* itemFrame = nullptr;
    Label *objectName = nullptr, *objectRariryText = nullptr, *objectDes = nullptr;
    Image *objectImage = nullptr, *objectRarityIcon = nullptr;

    Ref<MapObject> selectedMapObject;
};
