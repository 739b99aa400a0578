#pragma once

struct SDL_Window;

namespace engine {

// Keeps the screen from going dark and from being locked, or allows it again.
void KeepAwake(SDL_Window* window, bool on);

}  // namespace engine
