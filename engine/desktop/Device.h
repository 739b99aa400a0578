#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// What the game may know of the machine that it runs on, and the few things that it asks of it. Each running game has
// its own facts, at first the machine's; the window keeps the screen's up to date, and tests set whatever they need.
class Device {
public:
    enum class Reachability { None, Carrier, Local };  // without a network, over a phone's, over a cable or Wi-Fi
    enum class Orientation { Landscape, Portrait };

    struct Facts {
        Vec2 screen{1334, 750};  // pixels
        float density = 96;      // pixels an inch
        std::string language = "en", country = "US";
        std::string model, system, systemVersion, id;
        std::string gameVersion;
        Reachability reachability = Reachability::Local;
        int processors = 1;
    };
    static Facts& Get();

    static Vec2 ScreenSize() { return Get().screen; }
    static Orientation GetOrientation();

    // Looks at the network anew; the window does it from time to time.
    static void RefreshReachability();

    static void KeepAwake(bool on);
    static bool IsKeptAwake();

    // In the browser. Refused unless it is an http or https address without blanks or control characters.
    static bool OpenAddress(const std::string& address);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    // While a text is being typed: its place on the screen in pixels, beside which an input method shows its choices.
    static void SetTyping(std::optional<Rect> place);
    static std::optional<Rect> Typing();

    // What the system does for the game. The window brings it; without one the clipboard is a text of our own, and
    // addresses go nowhere.
    struct Services {
        std::function<void(const std::string& address)> open;
        std::function<std::string()> paste;
        std::function<void(const std::string& text)> copy;
    };
    static void SetServices(Services services);

    // The game ends after this frame.
    static void Quit();
    static bool IsQuitting();
};

}  // namespace engine
