#pragma once
#include "engine/Names.h"

struct MapObjectData;

// A list of all kinds of map objects, searched by name or id. A tap on a row puts one on the island.
class AddItemUICtrl : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void OnCloseButton();  // shows or hides the list and its search
    void OnSearchButtonClick();
    void EventAddDone(const std::string& name);

    ListView* content = nullptr;
    Button *button = nullptr, *findButton = nullptr;
    InputField* findField = nullptr;
    Label* addText = nullptr;
    std::vector<const MapObjectData*> selectDataList;
};

class AddItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const MapObjectData& row);

    Button* button = nullptr;
    Label* itemText = nullptr;

private:
    Image* itemImage = nullptr;
    Label *idText = nullptr, *initName = nullptr;
};
