#include "game/features/alliance/EditLeaguePanel.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIAnimation.h"

using namespace GameProto;

FIELDS(EditLeaguePanel, LeagueForm, closeButton, modifyButton, nameText)

void EditLeaguePanel::Created()
{
    LeagueForm::Created();
    closeButton->click.Add(this,
                           [this] { PlayUIAnimation(node, UIAnimationEnum::Hide, UIAnimationDirEnum::PlayerSet); });
    modifyButton->click.Add(this, &EditLeaguePanel::OnModifyButtonClick);
}

LeagueBaseData& EditLeaguePanel::Data() { return LeagueModel::EditLeaguePanelData(); }

void EditLeaguePanel::ShowUI()
{
    // From now on only the form changes it. What was sent last still stands there while its answer is due.
    if (!modifyRequest.IsUnderWay()) Data() = *LeagueModel::BaseData();
    nameText->SetText(Format("{0} <color=#7D5526><size=20>{1}</size></color>",
                             engine::RichText::Escape(Data().leagueName), L10NMgr::GetText(25600001)));
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    RefreshForm();
}

void EditLeaguePanel::OnModifyButtonClick()
{
    PlayUIAnimation(node, UIAnimationEnum::Hide, UIAnimationDirEnum::PlayerSet);
    Alliance_update_event event;
    *event.mutable_base_data() = LeagueBaseData::ConverClientDataToServer(Data());
    auto answered = [](const Alliance_update_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreed(outcome)) return;
        bool isDone = reply.status() == GAME_COMMON_STATUS_SUCCESS;
        if (isDone) LeagueModel::ModifyLeagueInfo(reply.base_data());
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(isDone ? 25600007 : Words::NameIsTaken));
    };
    modifyRequest.Forget();  // the latest answer tells of both
    modifyRequest.Send<Alliance_update_response>(this, NetAPIDef::eCTS_ALLIANCE_UPDATE, &event, answered);
}
