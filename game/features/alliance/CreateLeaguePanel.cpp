#include "game/features/alliance/CreateLeaguePanel.h"

#include "engine/core/Text.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/Words.h"

COMPONENT(CreateLeaguePanel)

void CreateLeaguePanel::Created()
{
    LeagueForm::Created();
    nameInput->filter = SharedTexts::OnValidateInput;
    nameInput->changed.Add(this, [this](const std::string& text) { Data().leagueName = text; });
    clearButton->click.Add(this, [this] {
        std::string name = Data().leagueName;
        nameInput->SetText("");    // clears the draft's name, too
        Data().leagueName = name;  // the form shows it again the next time
    });
    createButton->click.Add(this, [this] {
        if (!engine::text::Trim(nameInput->Text()).empty()) return LeagueModel::FoundLeague();
        AnimMgr::PlayThirdLevelTip(Words::EnterAllianceName);
    });
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { RefreshCreateButton(); });
}

LeagueBaseData& CreateLeaguePanel::Data() { return LeagueModel::CreateLeaguePanelData(); }

void CreateLeaguePanel::ShowUI()
{
    nameInput->SetText(Data().leagueName);
    RefreshForm();
    RefreshCreateButton();
}

void CreateLeaguePanel::RefreshCreateButton()
{
    ComUtil::ShowPrice(DirectModificationDataID::Gem, LeagueModel::CreateExpend(), createText);
}
