#include "engine/desktop/ScreenSaver.h"

#include <SDL.h>
#include <SDL_syswm.h>

namespace engine {

void KeepAwake(SDL_Window* window, bool on)
{
    if (on != bool(SDL_IsScreenSaverEnabled())) return;
    if (on) return SDL_DisableScreenSaver();
    SDL_EnableScreenSaver();
    // On a desktop that offers no screen saver on D-Bus, SDL stops that of X11, but never lets it go on.
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return;
    using Suspend = void (*)(Display*, int);
    auto suspend = reinterpret_cast<Suspend>(SDL_LoadFunction(SDL_LoadObject("libXss.so.1"), "XScreenSaverSuspend"));
    if (suspend) suspend(system.info.x11.display, 0);
}

}  // namespace engine
