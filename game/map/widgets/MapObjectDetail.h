#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class MapObject;

// What chapters and festivals tell of the thing that the player has touched there. It can be destroyed, or looked up in
// the handbook. The screen around it passes on what is selected.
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
    Label* nameWhenFolded = nullptr;  // behind the content
    Node *haveObject = nullptr, *noObject = nullptr, *words = nullptr;
    CommonItemFrame* itemFrame = nullptr;
    Label* noObjectText = nullptr;
    Label *objectName = nullptr, *objectRariryText = nullptr, *objectDes = nullptr;
    Image *objectImage = nullptr, *objectRarityIcon = nullptr;

    Ref<MapObject> selectedMapObject;
};
