#pragma once
#include "engine/Names.h"
#include "game/devtools/editor/TerrainEditorModel.h"

// Where the maker chooses what to paint: the layer, the brush, and one of its things from a list.
class TerrainEditorContentEditorInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void InitData(const std::string& title);  // for a map that has just been opened

    // Which choice, and its caption.
    Event<DropDownSelectType, const std::string&> Event_BrushStyleChange;
    Event<const MapObjectData*> Event_SelectObjectItem;
    Event<const VegetationData*> Event_SelectVegetationItem;
    Event<> Event_SaveEditor;

    // Lists are only shown to a hand that paints.
    void ShowLists(bool isEditor);
    // Something was chosen elsewhere, or here.
    void Mark(const VegetationData* ground, const MapObjectData* object);
    void SelectLayout(EditoryLayoutType layout) { layoutSelectDropDown->SetValue(int32_t(layout)); }
    void SelectElement(int32_t id);  // a level or an area

private:
    void LayoutSelectDropDownValueChange(int32_t index);
    void OnSearchButtonClick();
    static const std::string& Caption(const DropDown& choice);

    DropDown *layoutSelectDropDown = nullptr, *objectSelectDropDown = nullptr, *brushStyleDropDown = nullptr;
    Node *selectGroup = nullptr, *selectVegetationGroup = nullptr;
    ListView *objectContent = nullptr, *vegetationContent = nullptr;
    InputField* searchInputField = nullptr;
    Button *searchButton = nullptr, *saveButton = nullptr;
    Label* tipText = nullptr;

    std::vector<const MapObjectData*> selectDataList;
    const VegetationData* ground = nullptr;
    const MapObjectData* object = nullptr;
    bool isEditor = false;
};
