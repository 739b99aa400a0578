#include "game/devtools/PlunderTest.h"

#include "engine/core/Text.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/SegmentChangeUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(PlunderTest, Component, before, now, changeButton)

void PlunderTest::Created()
{
    changeButton->click.Add(this, [this] {
        auto from = engine::text::ToInt(before->Text()), to = engine::text::ToInt(now->Text());
        if (!from || !to) return;
        PlayerData::SetTrophyCount(*to);
        SegmentChangeUI::Open(*from, SegmentChangeUI::Form::Raid);
    });
}

void PlunderTest::Started() { UIMgr::ShowUI(UIDef::PlunderUI); }
