#include "game/features/alliance/LeagueSortHeader.h"

#include "game/ui/UIUtil.h"

using SortTag = LeagueModel::SortTag;

COMPONENT(LeagueSortHeader)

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
    for (size_t i = 0; i < sortImage.size(); i++) {
        auto up = SortTag(i * 2 + 1), down = SortTag(i * 2 + 2);
        sortImage[i]->SetColor(currentTag == up || currentTag == down ? chosenColor : UIUtil::Button_Enable_Color);
        sortArrow[i]->SetScale({1, currentTag == up ? 1.f : -1.f, 1});
    }
}
