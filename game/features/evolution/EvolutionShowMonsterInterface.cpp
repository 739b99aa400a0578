#include "game/features/evolution/EvolutionShowMonsterInterface.h"

#include "game/audio/SoundMgr.h"
#include "game/features/evolution/EvolutionGetRewardUICtrl.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/map/widgets/MonsterStage.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// One of the things that an evolution takes: what it is, how many are needed and how many there are.
class EvolutionMonsterShowItem : public Component {
public:
    void Created() override;

    void InitData(const Item& item, int32_t count);  // count: how many there are
    void FlyTo(Vec3 place);                          // lets its picture fly there

private:
    CommonItemFrame* FIELD(commonItemFrame);
    Image* FIELD(iconImage);
    Node *FIELD(ready), *FIELD(missing);
    Label *FIELD(showLevelText), *FIELD(showLevelOrCountText);
    Button* FIELD(itemBeClick);
    int32_t id = 0;
};
COMPONENT(EvolutionMonsterShowItem)

void EvolutionMonsterShowItem::Created()
{
    itemBeClick->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void EvolutionMonsterShowItem::InitData(const Item& item, int32_t count)
{
    id = item.id;
    commonItemFrame->RefreshUI(id);
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    const float side = row ? 80 : 65;
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, ComUtil::GetSprite(id), {side, side});
    constexpr int32_t levelWords = 31400007;
    showLevelText->SetText(row ? L10NMgr::GetText(levelWords, row->level) : "");

    bool isReady = count >= item.count;
    ready->SetActive(isReady);
    missing->SetActive(!isReady);
    showLevelOrCountText->SetText(Format(isReady ? "{0}/{1}" : "<color=#FF4D62>{0}</color>/{1}", count, item.count));
}

void EvolutionMonsterShowItem::FlyTo(Vec3 place)
{
    AnimMgr::PlayTipFlyAnimation(
        {.startPos = iconImage->node->WorldPosition(), .iconName = Format("{0}", id), .endPos = place});
}

COMPONENT(EvolutionShowMonsterInterface)

constexpr std::string_view greenButton = "ingame_majorfesvials_announcement", greyButton = "evolutionary_button_grey";

void EvolutionShowMonsterInterface::Created()
{
    EnvloveButton->click.Add(this, &EvolutionShowMonsterInterface::OnEnvloveButtonClick);
    resultButton->click.Add(this, [this] { MapObjectMsgUI::Open(evolutionData.addItem.id); });
    EvolutionModel::Event_EvolutionTipStatus().Add(this, &EvolutionShowMonsterInterface::EvloveButtonStatusChange);
    EvolutionModel::Event_EvolutionOver().Add(this, &EvolutionShowMonsterInterface::EvolutionOver);
}

void EvolutionShowMonsterInterface::InitData(int32_t cmd, EvolutionMonsterShowInterfaceData data,
                                             std::function<void()> whenDone)
{
    cmdId = cmd;
    evolutionData = std::move(data);
    callback = std::move(whenDone);
    parAdvance->SetActive(false);

    int32_t id = evolutionData.addItem.id;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) return;
    UIUtil::SetSpritePreserveAspectAndSize(qualityIcon, SharedLooks::GetMapobjectQualityIcon(row->rarity),
                                           {103.6f, 91});
    rewardNameText->SetText(row->name);
    const MonsterAttributesData* monster = TableDataMgr::GetSingleMonsterAttributesData(id);
    stage->node->SetActive(monster);
    resultButton->node->SetActive(!monster);
    if (monster) {
        const auto& place = monster->targetPos;
        Anchored.set(*stage->node, place.size() < 2 ? Vec2() : Vec2(float(place[0]), float(place[1])));
        stage->Show(id);
        stage->HoverAndAttack();
    } else {
        rewardIcon->sprite = SharedLooks::GetMapObejctSprite(engine::ToText(id));
        Tweens::Kill(rewardIcon->node);
        Sequence swell;
        swell.Append(Tweens::To(rewardIcon->node, Scale, 1.2f, 0.2f).From(1));
        swell.Append(Tweens::To(rewardIcon->node, Scale, 1, 0.1f));
    }
    EvloveButtonStatusChange();
}

bool EvolutionShowMonsterInterface::ShowEvolutionButton() const
{
    return IsDemonstration() || EvolutionModel::CanEvolve(evolutionData);
}

void EvolutionShowMonsterInterface::EvloveButtonStatusChange()
{
    std::vector<Item> needed = evolutionData.biologicalList;
    needed.insert(needed.end(), evolutionData.materailList.begin(), evolutionData.materailList.end());
    for (size_t i = 0; i < monsterShowList.size(); i++) {
        monsterShowList[i]->node->SetActive(i < needed.size());
        if (i >= needed.size()) continue;
        monsterShowList[i]->InitData(
            needed[i], IsDemonstration() ? needed[i].count : EvolutionModel::AvailableCount(needed[i].id));
    }
    for (size_t i = 0; i < addIconList.size(); i++) addIconList[i]->SetActive(i + 1 < needed.size());
    bool isReady = ShowEvolutionButton();
    EnvloveButton->interactable = isReady;
    evolveButtonImage->sprite =
        UISpriteAtlasMgr::LoadSprite(isReady ? greenButton : greyButton, AtlasDef::EvolovSystem);
    EnvloveButtonText->style = isReady ? "green" : "grey";
}

// ---- the evolution

void EvolutionShowMonsterInterface::OnEnvloveButtonClick()
{
    if (IsDemonstration() || !EvolutionModel::Evolve(cmdId, evolutionData)) return;
    isEvolving = true;
    MapSceneMgr::ShowFullSceneMask(this);
    SoundMgr::PlayEvolve();
    GuideAnimation();
}

void EvolutionShowMonsterInterface::GuideAnimation()
{
    parAdvance->SetActive(true);
    for (EvolutionMonsterShowItem* slot : monsterShowList) {
        if (slot->node->IsActive()) slot->FlyTo(stage->node->WorldPosition());
    }
}

void EvolutionShowMonsterInterface::GuideHide() { parAdvance->SetActive(false); }

void EvolutionShowMonsterInterface::EvolutionOver(const EvolutionMonsterShowInterfaceData& data, bool isSucceed)
{
    if (!std::exchange(isEvolving, false)) return;
    MapSceneMgr::CloseFullSceneMask(this);
    parAdvance->SetActive(false);
    EvloveButtonStatusChange();
    if (!isSucceed) return;
    EvolutionGetRewardUICtrl::Open(data.addItem.id);
    if (callback) callback();
}
