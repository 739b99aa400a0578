#pragma once
#include "engine/scene/Component.h"

// Links from outside, which lead players to a panel or an activity.
class DeepLinks : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    static void SetBlockDeepLink(bool block);  // for the rest of the run, once a chapter has been resumed
};
