#include "game/devtools/editor/TerrainEditorContentEditorInterface.h"

#include "game/core/Debug.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"

using Model = TerrainEditorModel;

// A kind of ground in the editor's list.
class TerrainEditorVegetation : public engine::VeliskWrapContentItem {
public:
    void SetData(const VegetationData& row, bool isSelect);

    Button* FIELD(button);
    Label* FIELD(nameText);

private:
    Image* FIELD(iconImage);
    Label *FIELD(idText), *FIELD(infoText);
};
COMPONENT(TerrainEditorVegetation)

namespace {

void Mark(const Button& button, bool isSelect)
{
    button.node->GetWithin<Image>()->SetColor(isSelect ? Color{1, 0, 0} : Color());
}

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

// A kind of object in the editor's list.
class TerrainEditorSelectItem : public engine::VeliskWrapContentItem {
public:
    void SetData(const MapObjectData& row, bool isSelect);

    Button* FIELD(button);
    Label* FIELD(nameText);

private:
    Image* FIELD(iconImage);
    Label *FIELD(initNameText), *FIELD(idText);
};
COMPONENT(TerrainEditorSelectItem)

static std::string Known(const std::string& name) { return name.empty() || name == "0" ? "暂无名称!!!" : name; }

void TerrainEditorSelectItem::SetData(const MapObjectData& row, bool isSelect)
{
    iconImage->sprite = Sprites::Get(std::to_string(row.id));
    nameText->SetText(Known(row.currentName));
    initNameText->SetText(Known(row.standbyName));
    idText->SetText(std::to_string(row.id));
    Mark(*button, isSelect);
}

COMPONENT(TerrainEditorContentEditorInterface)

const std::string& TerrainEditorContentEditorInterface::Caption(const DropDown& choice)
{
    static const std::string none;
    return choice.Options().empty() ? none : choice.Options()[size_t(choice.Value())];
}

void TerrainEditorContentEditorInterface::Created()
{
    saveButton->click.Add(this, [this] { Event_SaveEditor.Raise(); });
    searchButton->click.Add(this, [this] { OnSearchButtonClick(); });
    searchInputField->ended.Add(this, [this](const std::string&) { OnSearchButtonClick(); });
    layoutSelectDropDown->SetOptions(Model::editoryLayouts);
    brushStyleDropDown->SetOptions(Model::brushStyleElements);
    layoutSelectDropDown->changed.Add(this, [this](int32_t index) { LayoutSelectDropDownValueChange(index); });
    brushStyleDropDown->changed.Add(this, [this](int32_t) {
        Event_BrushStyleChange.Raise(DropDownSelectType::BrushStyle, Caption(*brushStyleDropDown));
    });
    objectSelectDropDown->changed.Add(this, [this](int32_t) {
        Event_BrushStyleChange.Raise(DropDownSelectType::Object, Caption(*objectSelectDropDown));
    });
    vegetationContent->Rows<TerrainEditorVegetation>([this](TerrainEditorVegetation& row, int32_t index) {
        const VegetationData* data = Model::AllVegetationElements()[size_t(index)];
        row.SetData(*data, data == ground);
        row.button->click.Set(this, [this, data, name = row.nameText] {
            Debug::Log("选中了" + name->Text());
            Event_SelectVegetationItem.Raise(data);
        });
    });
    objectContent->Rows<TerrainEditorSelectItem>([this](TerrainEditorSelectItem& row, int32_t index) {
        const MapObjectData* data = selectDataList[size_t(index)];
        row.SetData(*data, data == object);
        row.button->click.Set(this, [this, data, name = row.nameText] {
            Debug::Log("选中了" + name->Text());
            Event_SelectObjectItem.Raise(data);
        });
    });
}

void TerrainEditorContentEditorInterface::InitData(const std::string& title)
{
    tipText->SetText(title);
    searchInputField->SetText("");
    OnSearchButtonClick();
    vegetationContent->RefreshWrapContent(int32_t(Model::AllVegetationElements().size()), true);
    brushStyleDropDown->SetValue(int32_t(BrushStyle::None));
    layoutSelectDropDown->SetValue(int32_t(EditoryLayoutType::Purification));
    LayoutSelectDropDownValueChange(layoutSelectDropDown->Value());
}

void TerrainEditorContentEditorInterface::LayoutSelectDropDownValueChange(int32_t index)
{
    auto layout = EditoryLayoutType(index);
    bool isMask = layout == EditoryLayoutType::Purification, isLock = layout == EditoryLayoutType::SealLock;
    if (isMask || isLock) {
        objectSelectDropDown->SetOptions(isMask ? Model::PurificationElements() : Model::SealLockElements());
        objectSelectDropDown->SetValue(0);
    }
    objectSelectDropDown->node->SetActive(isMask || isLock);
    ShowLists(isEditor);
    Event_BrushStyleChange.Raise(DropDownSelectType::Layout, Caption(*layoutSelectDropDown));
    if (isMask || isLock) Event_BrushStyleChange.Raise(DropDownSelectType::Object, Caption(*objectSelectDropDown));
}

void TerrainEditorContentEditorInterface::ShowLists(bool editor)
{
    isEditor = editor;
    searchInputField->SetText("");  // the list stays as it was found
    auto layout = EditoryLayoutType(layoutSelectDropDown->Value());
    selectVegetationGroup->SetActive(isEditor && layout == EditoryLayoutType::Vegetation);
    selectGroup->SetActive(isEditor && layout == EditoryLayoutType::Object);
}

void TerrainEditorContentEditorInterface::Mark(const VegetationData* chosenGround, const MapObjectData* chosenObject)
{
    ground = chosenGround;
    object = chosenObject;
    vegetationContent->RefreshWrapContent(int32_t(Model::AllVegetationElements().size()), false);
    objectContent->RefreshWrapContent(int32_t(selectDataList.size()), false);
}

void TerrainEditorContentEditorInterface::SelectElement(int32_t id)
{
    const std::vector<std::string>& all = objectSelectDropDown->Options();
    auto found = std::find(all.begin(), all.end(), std::to_string(id));
    if (found != all.end()) objectSelectDropDown->SetValue(int32_t(found - all.begin()));
}

void TerrainEditorContentEditorInterface::OnSearchButtonClick()
{
    selectDataList = Model::FindObjects(searchInputField->Text());
    objectContent->RefreshWrapContent(int32_t(selectDataList.size()), true);
}
