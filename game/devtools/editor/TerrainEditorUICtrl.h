#pragma once
#include <array>
#include <memory>
#include <optional>

#include "engine/input/Gestures.h"
#include "engine/Names.h"
#include "game/devtools/editor/TerrainEditorModel.h"
#include "game/map/grid/Point.h"

class DrawnMap;
class MapUtil;
class PaintToolbar;
class ScriptableTool;
class TerrainEditorContentEditorInterface;
class TerrainEditorMap;
class TerrainEditorPainter;
class TileMap;
struct MapGridGameData;
enum class FingerMgrOperation;

// The map editor: ./play --editor Map_Islet. It opens the maps of assets/maps, shows what lies in the cell below the
// pointer, and saves each map as text that people can read.
class TerrainEditorUICtrl : public Component {
public:
    TerrainEditorUICtrl();
    ~TerrainEditorUICtrl() override;
    void Created() override;
    void Started() override;
    void Update() override;

    // Called before the editor's scene is loaded: the folder of the maps, and the map to open. When its name is empty,
    // the user chooses one.
    static void SetMapToOpen(std::string folder, std::string map);

    bool OpenMap(const std::string& name, const std::string& title);
    void SaveEdiotr();
    bool ConfirmExit();      // warns once of unsaved work; false with the warning, else true
    void SaveAllLeveData();  // logs which chapters' maps cannot be read, at every fourth press of G
    void ShowTipText(const std::string& text);

private:
    void ExitEditor();
    void LoadEditor();
    bool LoadData(const std::string& name);
    void ShowState(bool isEditing);

    void EditorSelectDropDownValueChange(int32_t index);
    void OnLoadButtonClick();
    void OnExitButtonClick();
    void OnPreviewButtonClick();
    void FitToMapSize();
    void OnSettingButtonClick();
    void OnSettingOKButtonClick();
    void IsEditorToggleValueChange(bool on);
    std::array<std::pair<Toggle*, TileMap*>, 5> Switches() const;

    void DropDownSelectChange(DropDownSelectType type, const std::string& name);
    void SelectLayout(EditoryLayoutType layout);
    void ShowChosen();  // marks what is chosen in the lists, and fits the marker below the pointer
    void OnTintGroundButtonClick(bool toNew);
    void OnSealLockMultipleButtonClick();

    void OnFingerDown(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnDrag(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnFingerUp(FingerMgrOperation operation, const engine::Gesture& gesture);
    void Press(Point cell, ScriptableTool& tool);
    Point CellUnderPointer() const;
    void ShowCell(const MapGridGameData& record);

    // ---- the map
    TerrainEditorMap* FIELD(layers);
    TileMap* FIELD(layerCopy);
    MapUtil* FIELD(mapUtil);
    std::unique_ptr<TerrainEditorPainter> painter;
    std::unique_ptr<DrawnMap> savedMap;  // the map file as last loaded or saved
    std::string path;
    std::string warnedOf;  // the text of a map that the next press of the same button will lose
    int32_t keyDownCount = 0;

    // ---- choosing a map
    DropDown* FIELD(editorTypeSelectDropDown);
    InputField* FIELD(contentInputField);
    Button *FIELD(loadButton), *FIELD(exitButton);

    // ---- painting
    TerrainEditorContentEditorInterface* FIELD(editInterface);
    PaintToolbar* FIELD(toolbar);
    Toggle *FIELD(isEditorToggle), *FIELD(isCopyToggle);
    Point lineGridPoint{-1, -1};  // the cell that Update has shown last; {-1, -1} to show it anew
    BrushStyle brushStyle = BrushStyle::None;
    std::optional<Point> boxStart;  // the pressed cell, where a drag begins a box; a mere click draws none

    // ---- which layers are shown, and in which colours
    Node* FIELD(showSettingObject);
    Toggle *FIELD(showTerrainToggle), *FIELD(showVegetionToggle), *FIELD(showObjectToggle), *FIELD(showMaskToggle);
    Toggle* FIELD(showSealLockToggle);
    Button *FIELD(previewButton), *FIELD(changeAllButton), *FIELD(backChangeAllButton), *FIELD(sealLockMultipleButton);
    Toggle* FIELD(colours);
    InputField *FIELD(hueInputFiled), *FIELD(saturationInputFiled), *FIELD(brightnessInputFiled);
    InputField *FIELD(vegetationInputFiled), *FIELD(sealLockInputFiled);
    std::vector<bool> tileMapActiveSelfDict;  // which layers were shown before the preview

    // ---- the map's size
    Button *FIELD(settingButton), *FIELD(settingExitButton), *FIELD(settingOkButton);
    Node* FIELD(settingObject);
    InputField *FIELD(sizeXInputFiled), *FIELD(sizeYInputFiled);

    // ---- the cell below the pointer
    Label *FIELD(mousePosText), *FIELD(terrainText), *FIELD(vegetationText), *FIELD(entityText), *FIELD(deadText);
    Label *FIELD(lockText), *FIELD(tipText);
    Tween tipFade;
};
