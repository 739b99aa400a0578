#include "game/features/alliance/LeagueTechnologyPanel.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeagueTechnologySection.h"
#include "game/features/alliance/LeagueTechnologyUpgradePanel.h"
#include "game/features/shop/CurrencyNotEnoughUI.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"

using namespace GameProto;

FIELDS(LeagueTechnologyPanel, Component, attackSection, hpSection, leagueTechnologyUpgradePanel)

void LeagueTechnologyPanel::Created()
{
    for (LeagueTechnologySection* section : {attackSection, hpSection}) {
        section->Event_Donate.Add(this, [this, section](int32_t index) { Donate(*section, index); });
    }
    // What the player can pay has changed.
    for (Event<int32_t>* change :
         {&PlayerData::Event_GoldChange(), &PlayerData::Event_DiamondChange(), &PlayerData::Event_StoneChange()}) {
        change->Add(this, [this](int32_t) {
            if (LeagueModel::LeaguePlayer()) ShowUI();
        });
    }
}

void LeagueTechnologyPanel::ShowUI()
{
    attackSection->Refresh(false);
    hpSection->Refresh(false);
}

void LeagueTechnologyPanel::Donate(LeagueTechnologySection& section, int32_t index)
{
    const AllianceScienceData* row = section.Row();
    PaidRequest& donation = donations[section.Type()];
    if (donation.IsUnderWay() || !row || size_t(index) >= row->singleCost.size()) return;
    int32_t currency = row->currency, amount = row->singleCost[size_t(index)];
    if (!ComUtil::JugeDirectModificationEnough(currency, amount)) {
        CurrencyNotEnoughUI::Open(currency);
        return;
    }
    Alliance_donate_event event;
    event.set_black_type(Black_tech_type(section.Type()));
    event.set_count(uint64_t(amount));
    auto answered = [this, amount, &section](const Alliance_donate_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreed(outcome)) return;
        QitianleModel::UpdateTaskProGress(Qitianle_TaskType::AllianceDonate);
        int32_t before = section.Level();
        LeagueModel::DonateCurrencyForTechnology(reply, amount);
        SoundMgr::PlaySfxUnionDonate();
        VFXMgr::PlayDonateVFX(section.particlePosition);
        section.Refresh(true);
        AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_TECH_LOW_LEVEL_UPGRADE);
        if (section.Level() <= before) return;
        bool isAttack = section.Type() == BLACK_TECH_TYPE_ATTACK;
        AnalyticsModel::UserDefineEvent(
            isAttack ? SelfEvent::League_Technology_Attack_Level_Up : SelfEvent::League_Technology_HP_Level_Up,
            Format("{0}", section.Level()));
        leagueTechnologyUpgradePanel->ShowUI(section, before);
    };
    donation.Send<Alliance_donate_response>(this, NetAPIDef::eCTS_ALLIANCE_DONATE, &event, {currency, amount},
                                            answered);
}
