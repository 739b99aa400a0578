#pragma once
#include "game/map/widgets/ObjectWidget.h"

// What a tip over an object consists of.
enum class SenceTipEnum { Text, Icon, TextAndIcon, ClickConfirmButton, DoubleClick };

// The bubble over an object that invites to tap it, or tells how much it holds. A tap on it is a tap on the object. It
// goes along with the object, and back into its pool with it.
class ClickToCollectTip : public ObjectWidget {
public:
    static Ref<ClickToCollectTip> Show(MapObject& target, const std::string& text, SenceTipEnum kind);
    void HideAfterDelay(float seconds);

    void Bind(Binder& binder) override;
    void OnTake() override;

private:
    void Refresh() override;
    Routine HideLater(float seconds);

    Node* animTran = nullptr;
    Button* tapButton = nullptr;
    Label* tipText = nullptr;
    Node* icon = nullptr;
};
