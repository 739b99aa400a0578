#include "game/features/alliance/LeagueSortHeader.h"

using SortTag = LeagueModel::SortTag;

FIELDS(LeagueSortHeader, Component, sortButton, sortImage, sortArrow)

void LeagueSortHeader::Created()
{
    for (size_t i = 0; i < sortButton.size(); i++) {
        sortButton[i]->click.Add(this, [this, up = SortTag(i * 2 + 1), down = SortTag(i * 2 + 2)] {
            currentTag = currentTag == down ? up : down;
            Refresh();
            Event_Changed.Raise();
        });
    }
    Refresh();
}

void LeagueSortHeader::Refresh()
{
    constexpr Color chosen = Color::Hex(0x7B4FC4), others = Color::Hex(0xC9803F);
    for (size_t i = 0; i < sortImage.size(); i++) {
        auto up = SortTag(i * 2 + 1), down = SortTag(i * 2 + 2);
        sortImage[i]->SetColor(currentTag == up || currentTag == down ? chosen : others);
        sortArrow[i]->SetScale({1, currentTag == up ? 1.f : -1.f, 1});
    }
}
