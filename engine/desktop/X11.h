#pragma once

struct SDL_Window;

// What SDL leaves undone on X11.
namespace engine {

// Keeps the screen from going dark and from being locked, or allows it again.
void KeepAwake(SDL_Window* window, bool on);

// Lets SDL forget which mouse buttons are pressed.
void ReleaseButtons(SDL_Window* window);

// Lets SDL forget which keys are pressed if it counts Shift, Control, Alt or Super as held, but the player holds none.
void ReleaseModifiers(SDL_Window* window);

}  // namespace engine
