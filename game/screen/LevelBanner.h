#pragma once
#include "engine/Names.h"

// A banner that comes down from the top of the screen with news: the player has reached a level, which may open
// something new, or the first dragon of a kind has come to the island. News is shown one after another, and only while
// no panel covers the map. A panel that opens sends the banner away.
class LevelBanner : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    struct News {
        std::string title, more, picture;
        int32_t player = 0;  // id of the player; the news is dropped if another player has logged in meanwhile
    };
    void Tell(News news);
    Routine ComeDown();

    Label *levelText = nullptr, *newsText = nullptr;
    Image* star = nullptr;
    std::vector<News> waiting;
    RoutineHandle telling;
};
