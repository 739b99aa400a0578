#pragma once
#include "engine/Names.h"

// Comes down when the player has reached a level, and says what is new there; and with the name of each dragon of a
// kind that has never lived here. News waits its turn, and until the panels over the map are closed; a panel that opens
// sends it away.
class LevelBanner : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    struct News {
        std::string title, more, picture;
        int32_t player = 0;  // whom it concerns, should somebody else play in the meantime
    };
    void Tell(News news);
    Routine ComeDown();

    Label *levelText = nullptr, *newsText = nullptr;
    Image* star = nullptr;
    std::vector<News> waiting;
    RoutineHandle telling;
};
