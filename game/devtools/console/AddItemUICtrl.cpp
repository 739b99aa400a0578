#include "game/devtools/console/AddItemUICtrl.h"

#include "game/devtools/console/DeviceCommand.h"
#include "game/devtools/editor/TerrainEditorModel.h"
#include "game/tables/MapObjectRows.h"

FIELDS(AddItemUICtrl, Component, content, button, findButton, findField, addText)
FIELDS(AddItem, engine::VeliskWrapContentItem, button, itemImage, itemText, idText, initName)

void AddItemUICtrl::Created()
{
    button->click.Add(this, [this] { OnCloseButton(); });
    findButton->click.Add(this, [this] { OnSearchButtonClick(); });
    findField->ended.Add(this, [this](const std::string&) { OnSearchButtonClick(); });
    content->Rows<AddItem>([this](AddItem& row, int32_t index) {
        const MapObjectData* data = selectDataList[size_t(index)];
        row.SetData(*data);
        row.button->click.Set(this, [this, data, label = row.itemText] {
            if (DeviceCommand::AddItem(data->id)) EventAddDone(label->Text());
        });
    });
}

void AddItemUICtrl::OnCloseButton()
{
    for (Node* one : {findButton->node, findField->node, content->node}) one->SetActive(!one->IsActive());
    findField->SetText("");
    OnSearchButtonClick();
}

void AddItemUICtrl::OnSearchButtonClick()
{
    selectDataList = TerrainEditorModel::FindObjects(findField->Text(), true);
    content->RefreshWrapContent(int32_t(selectDataList.size()), true);
}

void AddItemUICtrl::EventAddDone(const std::string& name)
{
    addText->SetText(name + "Add Done!!!");
    Tweens::Kill(addText);
    addText->SetColor({});
    Tweens::To(addText, Alpha, 0, 1);
}

void AddItem::SetData(const MapObjectData& row)
{
    itemImage->sprite = Sprites::Get(std::to_string(row.id));
    itemText->SetText(row.name);
    idText->SetText(std::to_string(row.id));
    initName->SetText(row.standbyName);
}
