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
    None,   // cell by cell, or as the chosen tool paints
    BoxUp,  // a box that the pointer draws up
};

enum class DropDownSelectType { Layout, Object, BrushStyle };

// What the editor of islands offers to choose from, by the names that its makers know.
class TerrainEditorModel {
public:
    // Whether the editor has begun in this run. It is a scene of its own, so the game need not ask to keep still in it.
    static bool IsRunMapEditor();
    static void SetIsRunMapEditor(bool is);

    // In the order of the enumerations above.
    static const std::vector<std::string> loadPrefabNames, editoryLayouts, brushStyleElements;

    static std::vector<std::string> PurificationElements();  // levels of dead land
    static std::vector<std::string> SealLockElements();      // areas that open as a whole
    static const std::vector<const VegetationData*>& AllVegetationElements();
    static const std::vector<const MapObjectData*>& AllOjbectElements();
    static const std::string& NameOf(const MapObjectData& row);  // its standby name, or else the player's
    // Those whose number, one of whose names or whose part of the handbook contains the text, in any language and case:
    // "buildings". All for none.
    static std::vector<const MapObjectData*> FindObjects(const std::string& text);
};
