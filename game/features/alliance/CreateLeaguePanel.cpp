#include "game/features/alliance/CreateLeaguePanel.h"

#include <network.pb.h>

#include "engine/core/Text.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/shop/CurrencyNotEnoughUI.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"

using namespace GameProto;

FIELDS(CreateLeaguePanel, LeagueForm, nameInput, clearButton, createButton, createText)

void CreateLeaguePanel::Created()
{
    LeagueForm::Created();
    nameInput->placeholder = L10NMgr::GetText(Words::AllianceName);
    nameInput->filter = SharedTexts::OnValidateInput;
    nameInput->changed.Add(this, [this](const std::string& text) { Data().leagueName = engine::text::Trim(text); });
    clearButton->click.Add(this, [this] { nameInput->SetText(""); });
    createButton->click.Add(this, &CreateLeaguePanel::OnCreateButtonClick);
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

void CreateLeaguePanel::OnCreateButtonClick()
{
    if (createRequest.IsUnderWay()) return;
    if (Data().leagueName.empty()) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::EnterAllianceName));
    if (PlayerData::CurrentGem() < LeagueModel::CreateExpend()) {
        CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
        return;
    }
    Create_alliance_event event;
    *event.mutable_base_data() = LeagueBaseData::ConverClientDataToServer(Data());
    const CommonRewardData price(DirectModificationDataID::Gem, LeagueModel::CreateExpend());
    auto answered = [price](const Create_alliance_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreedToJoin(outcome, reply.status())) return;
        if (reply.status() == GAME_COMMON_STATUS_SUCCESS) return LeagueModel::CreateLeague(reply.data());
        PaidRequest::GiveBack(price);
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::NameIsTaken));
    };
    createRequest.Send<Create_alliance_response>(this, NetAPIDef::eCTS_ALLIANCE_CREATE, &event, price, answered);
}
