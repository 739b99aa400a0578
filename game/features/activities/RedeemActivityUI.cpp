#include "game/features/activities/RedeemActivityUI.h"

#include "game/core/SharedTexts.h"
#include "game/features/activities/RedeemActivityModel.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(RedeemActivityUI)

void RedeemActivityUI::Created()
{
    codeInputField->filter = [](const std::string&, size_t, char32_t letter) {
        return SharedTexts::IsNumberOrLetter(letter) ? letter : 0;
    };
    codeInputField->changed.Add(this, [this](const std::string&) { Init(); });
    redeemButton->click.Add(this, [this] {
        const std::string code = codeInputField->Text();
        RedeemActivityModel::UseCode(code, Alive(this, [this, code] {
                                         if (codeInputField->Text() == code) codeInputField->Propose(code);
                                     }));
    });
}

void RedeemActivityUI::Init()
{
    bool isWritten = !codeInputField->Text().empty();
    redeemButton->interactable = isWritten;
    redeemButtonImage->sprite =
        UISpriteAtlasMgr::LoadSprite(isWritten ? "activity_button_new" : "activity_button_gray");
    redeemButtonText->style = isWritten ? "green" : "grey";
}
