#include "engine/Names.h"
#include "game/devtools/console/DeviceCommand.h"
#include "game/devtools/editor/TerrainEditorModel.h"
#include "game/tables/MapObjectRows.h"

// A kind of map object in the console's list.
class AddItem : public engine::VeliskWrapContentItem {
public:
    void SetData(const MapObjectData& row);

    Button* FIELD(button);
    Label* FIELD(itemText);

private:
    Image* FIELD(itemImage);
    Label *FIELD(idText), *FIELD(initName);
};
COMPONENT(AddItem)

void AddItem::SetData(const MapObjectData& row)
{
    itemImage->sprite = Sprites::Get(std::to_string(row.id));
    itemText->SetText(row.name);
    idText->SetText(std::to_string(row.id));
    initName->SetText(row.standbyName);
}

// A list of all kinds of map objects, searched by name or id. A tap on a row puts one on the island.
class AddItemUICtrl : public Component {
public:
    void Created() override;

private:
    void OnCloseButton();  // shows or hides the list and its search
    void OnSearchButtonClick();
    void EventAddDone(const std::string& name);

    ListView* FIELD(content);
    Button *FIELD(button), *FIELD(findButton);
    InputField* FIELD(findField);
    Label* FIELD(addText);
    std::vector<const MapObjectData*> selectDataList;
};
COMPONENT(AddItemUICtrl)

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
