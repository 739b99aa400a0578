#pragma once
#include "engine/Names.h"
#include "game/devtools/editor/TerrainEditorModel.h"

// The part of the map editor in which the user chooses what to paint: the layer, the brush, and a kind of ground or
// object from a list.
class TerrainEditorContentEditorInterface : public Component {
public:
    void Created() override;
    void InitData(const std::string& title);  // for a map that has just been opened

    // Raised when a choice changes: which one it is, and the text of its new value.
    Event<DropDownSelectType, const std::string&> Event_BrushStyleChange;
    Event<const MapObjectData*> Event_SelectObjectItem;
    Event<const VegetationData*> Event_SelectVegetationItem;
    Event<> Event_SaveEditor;

    // The lists are shown only while painting is switched on.
    void ShowLists(bool isEditor);
    // Marks the chosen kinds of ground and object in the lists; null for none.
    void Mark(const VegetationData* ground, const MapObjectData* object);
    void SelectLayout(EditoryLayoutType layout) { layoutSelectDropDown->SetValue(int32_t(layout)); }
    void SelectElement(int32_t id);  // chooses a level of dead land, or a locked area, by its id

private:
    void LayoutSelectDropDownValueChange(int32_t index);
    void OnSearchButtonClick();
    static const std::string& Caption(const DropDown& choice);

    DropDown *FIELD(layoutSelectDropDown), *FIELD(objectSelectDropDown), *FIELD(brushStyleDropDown);
    Node *FIELD(selectGroup), *FIELD(selectVegetationGroup);
    ListView *FIELD(objectContent), *FIELD(vegetationContent);
    InputField* FIELD(searchInputField);
    Button *FIELD(searchButton), *FIELD(saveButton);
    Label* FIELD(tipText);

    std::vector<const MapObjectData*> selectDataList;
    const VegetationData* ground = nullptr;
    const MapObjectData* object = nullptr;
    bool isEditor = false;  // whether painting is switched on
};
