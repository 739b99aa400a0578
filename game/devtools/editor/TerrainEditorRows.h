#pragma once
#include "engine/Names.h"

struct MapObjectData;
struct VegetationData;

// A kind of ground in the editor's list.
class TerrainEditorVegetation : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const VegetationData& row, bool isSelect);

    Button* button = nullptr;
    Label* nameText = nullptr;

private:
    Image* iconImage = nullptr;
    Label *idText = nullptr, *infoText = nullptr;
};

// A kind of object in the editor's list.
class TerrainEditorSelectItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void SetData(const MapObjectData& row, bool isSelect);

    Button* button = nullptr;
    Label* nameText = nullptr;

private:
    Image* iconImage = nullptr;
    Label *initNameText = nullptr, *idText = nullptr;
};
