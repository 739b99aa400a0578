#pragma once

class MapObject;
enum class StatusName;

// One of the states that an object can be in: what happens when it begins, in every frame, and when it ends.
struct Status {
    using Step = void (*)(MapObject&);
    Step StatusEnter = [](MapObject&) {};
    Step StatusUpdate = [](MapObject&) {};
    Step StatusQuit = [](MapObject&) {};

    static const Status& Of(StatusName name);
};
