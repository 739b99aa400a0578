#include "engine/core/Text.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/Words.h"
#include "game/ui/UIBase.h"

// Where the player writes a new name. The first one is free, every other costs gems.
class ModifyNameUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void ModifyName();

    InputField* FIELD(inputFiled);
    Button *FIELD(freeButton), *FIELD(paidButton);
    Label* FIELD(paidText);
};
COMPONENT(ModifyNameUICtrl)

void ModifyNameUICtrl::OnCreate()
{
    for (Button* button : {freeButton, paidButton}) button->click.Add(this, &ModifyNameUICtrl::ModifyName);
}

void ModifyNameUICtrl::OnShow()
{
    UIBase::OnShow();
    const int32_t price = PlayerModel::NewNamePrice();
    ComUtil::ShowPrice(DirectModificationDataID::Gem, price, paidText);
    freeButton->node->SetActive(price == 0);
    paidButton->node->SetActive(price != 0);
    inputFiled->SetText("");
    inputFiled->Focus();
}

void ModifyNameUICtrl::ModifyName()
{
    constexpr int32_t nameIsEmpty = 27700007, isDone = 23700005;
    const std::string& wish = inputFiled->Text();
    if (std::string word = SharedTexts::CheckWordBlock(wish); !word.empty()) {
        return AnimMgr::PlayThirdLevelTip(Words::WordNotAllowed, word);
    }
    if (PlayerData::CurrentGem() < PlayerModel::NewNamePrice()) {
        Hide();
        return CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
    }
    if (engine::text::Trim(wish).empty()) return AnimMgr::PlayThirdLevelTip(nameIsEmpty);
    PlayerModel::ModifyName(wish, 1);  // 1: counts as a change of name, which may cost gems
    AnimMgr::PlayThirdLevelTip(isDone);
    ShrinkAway();
}
