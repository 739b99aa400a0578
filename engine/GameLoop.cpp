#include "engine/GameLoop.h"

#include "engine/core/ActionQueue.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "engine/motion/Moving.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Layout.h"

namespace engine {

void GameLoop::Frame()
{
    Time::BeginMeasuredFrame();
    Steps();
}

void GameLoop::Frame(double seconds)
{
    Time::BeginFrame(seconds);
    Steps();
}

// The order of these steps matters. Input events are not among them, because Handle has already processed them, all but
// the movements of fingers.
void GameLoop::Steps()
{
    if (Scene::IsPaused() && !runInBackground) return;
    Input::UpdateGestures();
    Gestures::CheckLongPress();
    Guard("A posted action", [] { ActionQueue::Engine().Drain(); });
    Scene::StartPending();
    Scene::Update();
    Routines::Step();
    Moving::Step();
    Tweens::Step();
    Scene::LateUpdate();
    Scene::StartPending();
    Layout::ArrangeAll();
    // Routines that wait for the end of the frame see finished layouts. What they change is arranged again for drawing.
    Routines::StepEndOfFrame();
    Scene::StartPending();
    Layout::ArrangeAll();
    Input::EndFrame();
    Scene::EndFrame();
}

void GameLoop::Handle(const InputEvent& event)
{
    switch (event.kind) {
        case InputEvent::Kind::FocusGained:
            Scene::Focus(true);
            break;
        case InputEvent::Kind::FocusLost:
            Scene::Focus(false);  // first, so that handlers know why a drag ends
            Input::Handle(event);
            break;
        case InputEvent::Kind::Minimised:
            Scene::Pause(true);
            break;
        case InputEvent::Kind::Restored:
            if (Scene::IsPaused()) Scene::Pause(false);
            break;
        case InputEvent::Kind::Close:
            Device::Quit();
            break;
        default:
            Input::Handle(event);
    }
}

}  // namespace engine
