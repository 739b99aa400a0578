#pragma once
#include "game/map/widgets/ObjectWidget.h"

// What the tip over an object shows.
enum class SenceTipEnum { Text, Icon, TextAndIcon, ClickConfirmButton, DoubleClick };

// The bubble over an object that invites the player to tap the object, or tells how much it holds. A tap on the bubble
// counts for the object. The bubble may also hang at a place without an object.
class ClickToCollectTip : public ObjectWidget {
public:
    static Ref<ClickToCollectTip> Show(MapObject& target, const std::string& text, SenceTipEnum kind);
    static Ref<ClickToCollectTip> Show(Vec3 place, const std::string& text, SenceTipEnum kind);
    void HideAfterDelay(float seconds);  // the last call counts
    MapObject* Object() const { return object.Get(); }

    // While a handler returns true, the bubbles are translucent, so that the player sees the cells behind them.
    static inline GameEvent<bool()> Event_IsInTheWay;

private:
    void Refresh() override;
    Ref<ClickToCollectTip> Fill(const std::string& text, SenceTipEnum kind);
    Routine HideLater(float seconds);

    RoutineHandle hiding;
    Node *FIELD(animTran), *FIELD(back), *FIELD(touch);
    Label* FIELD(tipText);
    Node* FIELD(icon);
};
