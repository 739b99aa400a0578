#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// What the game knows about the machine that it runs on, and the few services that it asks of the machine. Each running
// game has its own Facts, which begin as those of this machine. The window updates the screen's size and density, and
// tests set what they need.
class Device {
public:
    enum class Reachability { None, Carrier, Local };  // no network, a mobile network, cable or Wi-Fi
    enum class Orientation { Landscape, Portrait };

    struct Facts {
        Vec2 screen{1334, 750};  // pixels
        float density = 96;      // pixels per inch
        std::string language = "en", country = "US";
        std::string model, system, systemVersion, id;
        std::string gameVersion;
        Reachability reachability = Reachability::Local;
        int processors = 1;
    };
    static Facts& Get();

    static Vec2 ScreenSize() { return Get().screen; }
    static Orientation GetOrientation();

    // Checks again how the machine is connected to the network. The window does this about once a second.
    static void RefreshReachability();

    static void KeepAwake(bool on);
    static bool IsKeptAwake();

    // Opens an address in the browser. Does nothing and returns false unless it is an http or https address without
    // blanks and control characters.
    static bool OpenAddress(const std::string& address);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    // Shows a notification on the desktop, outside of the game's window.
    static void Notify(const std::string& text);

    // The place of the text field that has the focus, in pixels on the screen; no value when there is none. The input
    // method shows its suggestions beside it.
    static void SetTyping(std::optional<Rect> place);
    static std::optional<Rect> Typing();

    // What the operating system does for the game. The window sets these. Without a window the clipboard is a text that
    // only the game knows, addresses are not opened, and there are no notifications.
    struct Services {
        std::function<void(const std::string& address)> open;
        std::function<std::string()> paste;
        std::function<void(const std::string& text)> copy;
        std::function<void(const std::string& text)> notify;
    };
    static void SetServices(Services services);

    // Ends the game after this frame. All components get their Quit call at once.
    static void Quit();
    static bool IsQuitting();
};

}  // namespace engine
