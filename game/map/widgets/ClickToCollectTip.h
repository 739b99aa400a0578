#pragma once
#include "engine/Names.h"

class MapObject;

// What a tip over an object consists of.
enum class SenceTipEnum { Text, Icon, TextAndIcon, ClickConfirmButton, DoubleClick };

// The bubble over an object that invites to tap it, or tells how much it holds. It goes along with the object, and back
// into its pool with it.
class ClickToCollectTip : public Component {
public:
    static Ref<ClickToCollectTip> Show(MapObject& target, const std::string& text, SenceTipEnum kind);
    void HideAfterDelay(float seconds);
    void Hide();

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    Routine HideLater(float seconds);

    Node* animTran = nullptr;
    Label* tipText = nullptr;
    Node* icon = nullptr;
    Ref<MapObject> tagert;
};
