#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class MapObject;

// The plaque that describes the selected object in chapters and festivals. Its buttons destroy the object and look it
// up in the handbook. The screen around the plaque tells it what is selected.
class MapObjectDetail : public Component {
public:
    void Created() override;

    void ShowItemDetailInformation(MapObject* mapObject);  // null when nothing is selected

private:
    void OnHandbookButtonClick();
    void OnDestroyButtonClick();

    Button *FIELD(backButton), *FIELD(destroyButton), *FIELD(handbookButton);
    Node* FIELD(directionIcon);  // on the back button
    Group* FIELD(content);
    Node *FIELD(haveObject), *FIELD(noObject), *FIELD(words);
    CommonItemFrame* FIELD(itemFrame);
    Label *FIELD(objectName), *FIELD(objectRariryText), *FIELD(objectDes);
    Image *FIELD(objectImage), *FIELD(objectRarityIcon);

    Ref<MapObject> selectedMapObject;
};
