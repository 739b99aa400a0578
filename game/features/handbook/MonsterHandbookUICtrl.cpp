#include "game/features/handbook/MonsterHandbookUICtrl.h"

#include "engine/core/Text.h"
#include "game/audio/SoundMgr.h"
#include "game/core/SharedTexts.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/MonsterBiologicalDetail.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/FoldOutMenu.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

using Model = MonsterIllustrationMsgModel;

// A row in the list of dragons. When the dragon can merge with others, a button for that is shown instead of its
// powers.
class MonsterHandbookItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void SetMapObject(Ref<MapObject> monster);

    Event<MapObject&> Event_OnItemButtonClick;
    Event<const Model::Monsters&> Event_OnMergeButtonClick;

private:
    void Init();
    void OnItemButtonClick();
    void OnMergeButtonClick();

    Button *FIELD(itemButton), *FIELD(mergeButton);
    CommonItemFrame* FIELD(commonItemFrame);
    Image *FIELD(monsterImage), *FIELD(raityImage), *FIELD(mergeButtonImage);
    Label *FIELD(nameText), *FIELD(levelText), *FIELD(rarityText), *FIELD(mergeButtonText);
    Label *FIELD(fightingPowerValueText), *FIELD(dragonPowerValueText);
    Node* FIELD(powerPanel);

    Ref<MapObject> mapObject;
    Model::Monsters mergeList;
};
COMPONENT(MonsterHandbookItem)

constexpr int32_t mergeFiveText = 23500019;
constexpr int32_t mergeThreeText = 23500018;

void MonsterHandbookItem::Created()
{
    itemButton->click.Add(this, &MonsterHandbookItem::OnItemButtonClick);
    mergeButton->click.Add(this, &MonsterHandbookItem::OnMergeButtonClick);
}

void MonsterHandbookItem::SetMapObject(Ref<MapObject> monster)
{
    mapObject = monster;
    if (mapObject) Init();
}

void MonsterHandbookItem::Init()
{
    const MapObjectData& row = mapObject->BasicData();
    commonItemFrame->RefreshHandBookItemUI(row.id);
    UIUtil::SetSpritePreserveAspectAndSize(monsterImage, SharedLooks::GetMapObejctSprite(engine::ToText(row.id)),
                                           {110, 110});
    nameText->SetText(engine::RichText::Escape(mapObject->KnownAs()));
    levelText->SetText(Format("LV.{0}", row.level));
    raityImage->sprite = SharedLooks::GetMapobjectQualityIcon(row.rarity);
    rarityText->SetText(SharedLooks::RarityToString(row.rarity));
    rarityText->SetColor(SharedLooks::RarityToOutlineColor(row.rarity));
    if (const MonsterAttributesData* attributes = mapObject->worker.Attributes()) {
        fightingPowerValueText->SetText(engine::ToText(attributes->fightingValue));
        dragonPowerValueText->SetText(engine::ToText(attributes->dragonPower));
    }

    mergeList = Model::GetOneMonsterMergeList(*mapObject);
    mergeButton->node->SetActive(!mergeList.empty());
    powerPanel->SetActive(mergeList.empty());
    bool isLarge = mergeList.size() == 5;
    mergeButtonText->SetText(isLarge ? mergeFiveText : mergeThreeText);
    UIUtil::Tint(mergeButtonImage, Color::Hex(isLarge ? 0x3B5489 : 0x914477));
}

void MonsterHandbookItem::OnItemButtonClick()
{
    if (mapObject) Event_OnItemButtonClick.Raise(*mapObject);
}

void MonsterHandbookItem::OnMergeButtonClick()
{
    SoundMgr::PlayMerge();
    // A copy, because the panel may refill this row while the handler runs, which changes mergeList.
    Event_OnMergeButtonClick.Raise(Model::Monsters(mergeList));
}

// A tab in the list of dragons, for one kind or for all kinds.
class MonsterTypeTag : public Component {
public:
    void Created() override;

    bool IsClick() const { return isClick; }
    void SetIsClick(bool on);  // shows whether this tab is the selected one
    MonsterType Type() const { return MonsterType(type); }

    Event<MonsterTypeTag&> Event_OnTagButtonClick;

private:
    int32_t FIELD(type) = 0;  // set by the template
    bool isClick = false;
    Button* FIELD(tagButton);
    Image *FIELD(image), *FIELD(tagImage);
    Label* FIELD(tagText);
};
COMPONENT(MonsterTypeTag)

void MonsterTypeTag::Created()
{
    tagText->SetText(SharedLooks::MonsterTypeString(Type()));
    tagImage->sprite = SharedLooks::MonsterTypeSprite(Type());
    tagButton->click.Add(this, [this] { Event_OnTagButtonClick.Raise(*this); });
}

void MonsterTypeTag::SetIsClick(bool on)
{
    isClick = on;
    image->sprite = UISpriteAtlasMgr::LoadSprite(on ? "tab_button_active" : "tab_button_inactive");
    const Color color = Color::Hex(0xFFFFFF, on ? 1 : 0.5f);
    tagImage->SetColor(color);
    tagText->SetColor(color);
}

COMPONENT(MonsterHandbookUICtrl)

namespace {

constexpr int32_t tooManyDragonsText = 23500054;
constexpr int32_t whyDragonsSleepText = 23500055;
constexpr int32_t dragonPowerText = 23500002;
constexpr int32_t emptyNameText = 23700003;
constexpr size_t nameLimit = 30;  // bytes

using enum MonsterllustrationItemSortEnum;
// In the order of the menu.
constexpr MonsterllustrationItemSortEnum sortTypes[] = {Level, Rarity, MonsterPower, Power};

}  // namespace

void MonsterHandbookUICtrl::OnCreate()
{
    changeNameInputField->filter = [](const std::string& text, size_t place, char32_t letter) {
        bool fits = text.size() + engine::text::Encode(letter).size() <= nameLimit;
        return fits ? SharedTexts::OnValidateInput(text, place, letter) : U'\0';
    };
    monsterBiologicalDetail->node->SetActive(false);
    changeName->SetActive(false);

    showMergeButton->click.Add(this, &MonsterHandbookUICtrl::OnShowMergeButtonClick);
    tagContentGroup->Begin(*filterButton, [this](size_t choice) {
        Model::StartSort(sortTypes[choice], true);
        ShowSortType();
        RefreshWrap();
    });
    for (MonsterTypeTag* tag : allMonsterTypeTag) {
        tag->Event_OnTagButtonClick.Add(this, &MonsterHandbookUICtrl::Event_OnTagButtonClick);
    }
    helpTipButton->click.Add(this, [] { DescribeUI::Open(tooManyDragonsText, whyDragonsSleepText); });

    monsterList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        auto* item = row->Get<MonsterHandbookItem>();
        item->Event_OnMergeButtonClick.Add(this, &MonsterHandbookUICtrl::OnMergeButtonClick);
        item->Event_OnItemButtonClick.Add(this, &MonsterHandbookUICtrl::ShowDetail);
    });
    monsterList->Rows<MonsterHandbookItem>([](MonsterHandbookItem& row, int32_t index) {
        const Model::Monsters& shown = Model::CurrentOperatingMonsterList();
        if (size_t(index) < shown.size()) row.SetMapObject(shown[size_t(index)]);
    });

    monsterBiologicalDetail->Event_OnBiologicalDetailOKButtonClick.Add(
        this, &MonsterHandbookUICtrl::OnBiologicalDetailOKButtonClick);
    monsterBiologicalDetail->Event_OnChangeNameButtonClick.Add(this, &MonsterHandbookUICtrl::OnChangeNameButtonClick);
    changeNameOKButton->click.Add(this, &MonsterHandbookUICtrl::OnChangeNameOKButtonClick);
    closeChangeNameButton->click.Add(this, &MonsterHandbookUICtrl::HideChangeName);
    clearButton->click.Add(this, [this] { changeNameInputField->SetText(""); });
}

void MonsterHandbookUICtrl::OnShow()
{
    UIBase::OnShow();
    changeName->SetActive(false);  // the panel may have been closed while this dialog was open
    onlyChangeName = false;
    monsterBiologicalDetail->node->SetActive(false);
    Model::SetCurrentSelectmonsterType(MonsterType::None);
    Model::InitData(MapMgr::GetAllMonster());
    totalDragonPowerText->SetText(Format("{0}: x{1}", L10NMgr::GetText(dragonPowerText), Model::AllDragonPower()));
    for (MonsterTypeTag* tag : allMonsterTypeTag) tag->SetIsClick(tag->Type() == MonsterType::None);
    showMergeMark->SetActive(Model::ShowMerge());
    tagContentGroup->Close();
    ShowSortType();
    RefreshillustrationTitleAllMixText();
    RefreshWrap();
}

void MonsterHandbookUICtrl::Open(int32_t onlyId)
{
    if (auto* panel = UIMgr::ShowUI<MonsterHandbookUICtrl>(UIDef::MonsterHandbookUI)) panel->ShowAlone(onlyId);
}

void MonsterHandbookUICtrl::ShowAlone(int32_t onlyId)
{
    onlyChangeName = true;
    HideUIAnimation(objectIllustration);
    MapObject* monster = MapMgr::AllBaseCampMonsterDic().Get(onlyId);
    if (!monster) return Hide();
    ShowDetail(*monster);
}

// ---- the list

void MonsterHandbookUICtrl::RefreshWrap()
{
    const Model::Monsters& shown = Model::CurrentOperatingMonsterList();
    noMonster->SetActive(shown.empty());
    monsterList->RefreshWrapContent(int32_t(shown.size()), true);
    const int32_t merging = Model::GetOneMonsterCanMergeIndex();
    if (merging >= 0) monsterList->MoveToTargetPosition(merging);
}

// The island has room for a limited number of dragons; further ones stay in their houses. When the limit is reached,
// the title shows it, and a help button explains it.
void MonsterHandbookUICtrl::RefreshillustrationTitleAllMixText()
{
    int32_t count = int32_t(MapMgr::AllBaseCampMonsterDic().Size()), limit = ConstValueMgr::MostMonsters();
    bool isFull = count >= limit;
    illustrationTitleAllMixText->SetText(Format(isFull ? "(<color=#B85F54FF>{0}/{1}</color>)" : "({0})", count, limit));
    helpTipButton->node->SetActive(isFull);
}

void MonsterHandbookUICtrl::Event_OnTagButtonClick(const MonsterTypeTag& chosen)
{
    tagContentGroup->Close();
    for (MonsterTypeTag* tag : allMonsterTypeTag) tag->SetIsClick(tag == &chosen);
    Model::GetMonsterTypeData(chosen.Type(), true);
    RefreshWrap();
}

void MonsterHandbookUICtrl::OnShowMergeButtonClick()
{
    Model::SetShowMerge(!Model::ShowMerge());
    Model::GetMonsterTypeData(Model::CurrentSelectmonsterType(), false);
    showMergeMark->SetActive(Model::ShowMerge());
    RefreshWrap();
}

void MonsterHandbookUICtrl::OnMergeButtonClick(const Model::Monsters& group)
{
    Model::StartMergeMonster(group);
    Hide();
    Event_UIClose().Raise();
}

void MonsterHandbookUICtrl::ShowSortType()
{
    tagContentGroup->Show(size_t(std::ranges::find(sortTypes, Model::CurrentSelectSortType()) - sortTypes));
}

// ---- details and names

void MonsterHandbookUICtrl::ShowDetail(MapObject& monster)
{
    currentOperateObj = &monster;
    monsterBiologicalDetail->Init(monster);
}

void MonsterHandbookUICtrl::OnBiologicalDetailOKButtonClick()
{
    currentOperateObj = {};
    if (onlyChangeName) Hide();
}

void MonsterHandbookUICtrl::OnChangeNameButtonClick()
{
    if (!currentOperateObj) return;
    changeNameInputField->SetText(currentOperateObj->monsterName);
    changeName->SetActive(true);
    changeNameInputField->Focus();
    PlayUIAnimation(monsterChangeName, UIAnimationEnum::Appear);
}

void MonsterHandbookUICtrl::OnChangeNameOKButtonClick()
{
    const std::string& name = changeNameInputField->Text();
    if (engine::text::Trim(name).empty()) return AnimMgr::PlayThirdLevelTip(emptyNameText);
    if (std::string word = SharedTexts::CheckWordBlock(name); !word.empty()) {
        return AnimMgr::PlayThirdLevelTip(Words::WordNotAllowed, word);
    }
    if (currentOperateObj) {
        Model::Rename(*currentOperateObj, name);
        monsterBiologicalDetail->InitName(*currentOperateObj);
        if (!onlyChangeName) RefreshWrap();
    }
    HideChangeName();
}

void MonsterHandbookUICtrl::HideChangeName()
{
    PlayUIAnimation(monsterChangeName, UIAnimationEnum::Hide).OnUIComplete([this] { changeName->SetActive(false); });
}
