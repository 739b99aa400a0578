#pragma once

class MapObject;
enum class StatusName;

// One of the states that an object can be in: what happens when it begins, in every frame, and when it ends.
struct Status {
    using Step = void (*)(MapObject&);
    Step enter = [](MapObject&) {};
    Step update = [](MapObject&) {};
    Step quit = [](MapObject&) {};

    static const Status& Of(StatusName name);
};
