#include "engine/desktop/X11.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/XKBlib.h>

namespace engine {
namespace {

// Null on other systems than X11.
Display* DisplayOf(SDL_Window* window, SDL_SysWMinfo& system)
{
    SDL_VERSION(&system.version);
    const bool isX11 = SDL_GetWindowWMInfo(window, &system) && system.subsystem == SDL_SYSWM_X11;
    return isX11 ? system.info.x11.display : nullptr;
}

template <class Function>
Function* Load(const char* library, const char* name)
{
    return reinterpret_cast<Function*>(SDL_LoadFunction(SDL_LoadObject(library), name));
}

}  // namespace

void KeepAwake(SDL_Window* window, bool on)
{
    if (on != bool(SDL_IsScreenSaverEnabled())) return;
    if (on) return SDL_DisableScreenSaver();
    SDL_EnableScreenSaver();
    // On a desktop that offers no screen saver on D-Bus, SDL stops that of X11, but never lets it go on.
    SDL_SysWMinfo system;
    Display* display = DisplayOf(window, system);
    auto* suspend = Load<void(Display*, int)>("libXss.so.1", "XScreenSaverSuspend");
    if (display && suspend) suspend(display, 0);
}

// X11 does not tell SDL of a button that is released outside after the window has lost the focus. SDL would then take
// the next press for a repetition of the first one, and ignore it.
void ReleaseButtons(SDL_Window* window)
{
    SDL_SysWMinfo system;
    Display* display = DisplayOf(window, system);
    auto* send = Load<int(Display*, ::Window, int, long, XEvent*)>("libX11.so.6", "XSendEvent");
    if (!display || !send) return;
    for (unsigned button : {Button1, Button2, Button3}) {
        XEvent release{};
        release.xbutton.type = ButtonRelease;
        release.xbutton.window = system.info.x11.window;
        release.xbutton.button = button;
        send(display, release.xbutton.window, False, NoEventMask, &release);
    }
}

void ReleaseModifiers(SDL_Window* window)
{
    if (!(SDL_GetModState() & (KMOD_SHIFT | KMOD_CTRL | KMOD_ALT | KMOD_GUI))) return;
    SDL_SysWMinfo system;
    Display* display = DisplayOf(window, system);
    auto* read = Load<Status(Display*, unsigned, XkbStatePtr)>("libX11.so.6", "XkbGetState");
    XkbStateRec state{};
    if (display && read && read(display, XkbUseCoreKbd, &state) == Success && !state.base_mods) SDL_ResetKeyboard();
}

}  // namespace engine
