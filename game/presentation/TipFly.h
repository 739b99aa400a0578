#pragma once
#include <functional>
#include <string>

#include "engine/Names.h"

class TipFly;

// Which icon flies from where to where. Both positions are world positions. startPos is on the map if startFromMap is
// set, otherwise on the user interface, as endPos always is.
struct TipFlyMessage {
    Vec3 startPos;
    std::string iconName;
    bool startFromMap = false;
    Vec3 endPos;
    Ref<Node> tagert;  // the counter, for the code that hears of the arrival; the icon flies to endPos
    float time = 0;    // other than 0: icons from the same place start one by one
    std::function<void(TipFly&)> callback;  // called on arrival
    int32_t count = 1;  // only for gems, how many fly together: the more, the wider they burst apart
};

// One icon that flies from where the player gained something to the counter of it. Gems burst apart first.
class TipFly : public Component {
public:
    void SetData(const TipFlyMessage& message, bool gem);
    void MoveToTagert(float delayTime);  // flies, and then returns to the pool
    void ClearAnimation();               // returns to the pool at once, without calling the callback

    const TipFlyMessage& Data() const { return data; }

    Image* FIELD(image);

private:
    Tween PlayTipFlyAnimation(float delayTime);

    TipFlyMessage data;
    bool isGem = false;
    Tween tweenAnimation;
};
