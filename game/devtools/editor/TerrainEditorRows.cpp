#include "game/devtools/editor/TerrainEditorRows.h"

#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"

FIELDS(TerrainEditorVegetation, engine::VeliskWrapContentItem, button, iconImage, nameText, idText, infoText)
FIELDS(TerrainEditorSelectItem, engine::VeliskWrapContentItem, button, iconImage, nameText, initNameText, idText)

namespace {

void Mark(const Button& button, bool isSelect)
{
    button.node->GetWithin<Image>()->SetColor(isSelect ? Color{1, 0, 0} : Color());
}

std::string Known(const std::string& name) { return name.empty() || name == "0" ? "暂无名称!!!" : name; }

}  // namespace

void TerrainEditorVegetation::SetData(const VegetationData& row, bool isSelect)
{
    iconImage->sprite = Sprites::Get(Format("{0}_c", row.type));
    iconImage->SetValue("_Hue", float(row.hueValue));
    nameText->SetText(row.des);
    idText->SetText(std::to_string(row.id));
    infoText->SetText(Format("Hue:{0}", row.hueValue));
    Mark(*button, isSelect);
}

void TerrainEditorSelectItem::SetData(const MapObjectData& row, bool isSelect)
{
    iconImage->sprite = Sprites::Get(std::to_string(row.id));
    nameText->SetText(Known(row.currentName));
    initNameText->SetText(Known(row.standbyName));
    idText->SetText(std::to_string(row.id));
    Mark(*button, isSelect);
}
