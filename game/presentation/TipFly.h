#pragma once
#include <functional>
#include <string>

#include "engine/Names.h"

class TipFly;

// What is to fly where: places in the world, the start on the map or, like the end, on a panel.
struct TipFlyMessage {
    Vec3 startPos;
    std::string iconName;
    bool startFromMap = false;
    Vec3 endPos;
    Ref<Node> tagert;                       // for whoever asked; the flight goes to endPos
    float time = 0;                         // other than 0: icons that leave from one place follow each other
    std::function<void(TipFly&)> callback;  // on arrival
    int32_t count = 1;                      // of gems that fly together: the more, the wider they burst
};

// One icon on its way from where something was gained to the bar that counts it. Gems burst out first.
class TipFly : public Component {
public:
    void SetData(const TipFlyMessage& message, bool gem);
    void MoveToTagert(float delayTime);  // and back into the pool
    void ClearAnimation();               // back into the pool at once; it never arrives

    const TipFlyMessage& Data() const { return data; }

    void Bind(Binder& binder) override;
    Image* image = nullptr;

private:
    Tween PlayTipFlyAnimation(float delayTime);

    TipFlyMessage data;
    bool isGem = false;
    Tween tweenAnimation;
};
