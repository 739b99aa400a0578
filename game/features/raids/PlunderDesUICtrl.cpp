#include "game/features/raids/PlunderDesUICtrl.h"

#include "game/core/SharedTexts.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/SegmentChangeUI.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(PlunderDesUICtrl)

// One of the seven grades: its column and the label with the trophies that it needs. `arrowX`, `panelX` and `textX` say
// where the pointer, the level panel and the text stand if this is the player's own grade.
struct PlunderDesUICtrl::Grade {
    Image* column;
    Label* need;
    float arrowX, panelX, textX;
};

std::vector<PlunderDesUICtrl::Grade> PlunderDesUICtrl::Grades() const
{
    return {{bronzeImage, bronzeMountText, -399.8f, -262, -426},
            {silverImage, silverMountText, -281.7f, -262, -284},
            {glodImage, glodMountText, -147.7f, -145, -141},
            {platinumImage, platinumMountText, -9.5f, -6, 2},
            {diamondImage, diamondMountText, 139, 141, 144},
            {grandmasterImage, grandmasterMountText, 277, 280, 286},
            {kingImage, kingMountText, 422, 322, 430}};
}

void PlunderDesUICtrl::Created()
{
    closeButton->click.Add(this, [this] {
        PlayUIAnimation(node, UIAnimationEnum::Hide);
        plunderMainUI->SetActive(true);
    });
}

void PlunderDesUICtrl::Update()
{
    if (!PlunderArenaUIModel::IsLoaded()) return;
    std::string time = SharedTexts::GetShieldTimeStr(PlunderArenaUIModel::WeekTime());
    constexpr int32_t endsInText = 29500005;
    int32_t words = PlunderArenaUIModel::IsOpen() ? endsInText : Words::BeginsIn;
    plunderTimeText->SetText(Format("{0}: <size=30>{1}</size>", L10NMgr::GetText(words), time));
}

void PlunderDesUICtrl::Init(int32_t trophies)
{
    plunderMainUI->SetActive(false);
    PlayUIAnimation(node, UIAnimationEnum::Appear).DarkenAtOnce();
    RaidGrade own = RaidGrade::Of(trophies);
    std::vector<Grade> grades = Grades();
    auto needed = [](RaidGrade grade) {
        const RankData* row = TableDataMgr::GetSingleRankData(grade.Step());
        return std::to_string(row ? row->needScore : 0);
    };
    for (size_t i = 0; i < grades.size(); i++) {
        bool isOwn = int32_t(i) == own.segmentIndex;
        grades[i].column->sprite =
            UISpriteAtlasMgr::LoadSprite(isOwn ? "plunder_choice_pane" : "Plunder_Panel", AtlasDef::Invade);
        auto* name = grades[i].column->node->GetWithin<Label>();
        name->style = isOwn ? "title" : "row";
        name->SetColor(Color::Hex(isOwn ? 0xF2F3E4 : 0x7D5526));
        grades[i].need->SetText(needed({.segmentIndex = int32_t(i), .level = 1}));
        grades[i].need->node->Parent()->SetActive(!isOwn);
    }
    const Grade& place = grades[size_t(own.segmentIndex)];
    Anchored.x.set(*arrowImage, place.arrowX);
    Anchored.x.set(*arrowPanel, place.panelX);
    Anchored.x.set(*desText->node, place.textX);

    constexpr float markers[] = {-138, -71, -5, 65, 137.6f};
    Label* numerals[] = {oneDesText, twoDesText, threeDesText, fourDesText, fiveDesText};
    Label* needs[] = {oneMountText, twoMountText, threeMountText, fourMountText, fiveMountText};
    const bool hasGrade = RaidGrades::GetDuanIndex(trophies) > 0;
    currentImage->SetActive(hasGrade);
    for (int32_t level = 1; level <= 5; level++) {
        bool isOwn = hasGrade && level == own.level;
        numerals[level - 1]->node->SetActive(!isOwn);
        needs[level - 1]->node->SetActive(!isOwn);
        needs[level - 1]->SetText(needed({.segmentIndex = own.segmentIndex, .level = level}));
    }
    Anchored.x.set(*currentImage, markers[own.level - 1]);
    currentDesText->SetText(own.Numeral());
    currentText->SetText(std::to_string(trophies));
}
