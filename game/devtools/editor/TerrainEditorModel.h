#pragma once
#include <string>
#include <vector>

struct MapObjectData;
struct VegetationData;

// Where the edited map comes from.
enum class EditorType {
    BaseCamp,  // the island
    Level,     // a chapter, by its number
    Player,    // any other, by its name
};

enum class EditoryLayoutType { Vegetation, Object, Purification, SealLock };

enum class BrushStyle {
    None,   // paints with the tool that is chosen in the toolbar
    BoxUp,  // paints filled boxes, whichever tool is chosen
};

enum class DropDownSelectType { Layout, Object, BrushStyle };

// The choices that the map editor offers, with their names.
class TerrainEditorModel {
public:
    // Whether the editor has been started in this run. No code reads this at present.
    static bool IsRunMapEditor();
    static void SetIsRunMapEditor(bool is);

    // In the order of the enumerations above.
    static const std::vector<std::string> loadPrefabNames, editoryLayouts, brushStyleElements;

    static std::vector<std::string> PurificationElements();  // levels of dead land
    static std::vector<std::string> SealLockElements();      // areas that open as a whole
    static const std::vector<const VegetationData*>& AllVegetationElements();
    static const std::vector<const MapObjectData*>& AllOjbectElements();
    // The names for players of all objects in one part of the handbook.
    static std::vector<std::string> GetObjectElementsDropDownOptionData(int32_t illustration);
    // The objects whose id, current name or standby name contains the text. With `alsoTranslated`, also those whose
    // name for players does. An empty text finds all objects.
    static std::vector<const MapObjectData*> FindObjects(const std::string& text, bool alsoTranslated = false);
};
