#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/desktop/Driver.h"

namespace engine {

// A few lines that play the game, for tours and to try something out:
//     wait 1.5                        seconds
//     tap MainUI/settingButton        a node, or a place: tap 300,200
//     drag 300,200 420,260 0.5        from, to, seconds; places are coordinates on a 1334 x 750 screen, from the
//                                     lower left, or names that the game defines: drag cell:8,2 cell:7,3
//     hold 300,200 420,260 0.5        a drag that lasts until the line "release"
//     pinch 667,375 100 300
//     type 龙
//     press Enter
//     wheel 667,375 -2
//     expect SettingUI/closeButton    fails unless the node is visible
//     await SettingUI/closeButton     waits until the node is visible, and fails after 30 seconds
//     picture shop                    saves 03_shop.png
// A line that cannot be done throws a Driver::Failure with its number.
class Script {
public:
    // `pictures` is the folder for the pictures; their numbers go on from `count`.
    Script(Driver& driver, std::string pictures, int count = 0)
        : driver(driver), pictures(std::move(pictures)), count(count)
    {
    }

    // Finds the places that have names in the game, such as cell:8,2; in pixels.
    std::function<std::optional<Vec2>(std::string_view name)> namedPlace;
    // Carries out lines that only the game knows. Returns false for an unknown one.
    std::function<bool(Driver& driver, std::string_view what, std::string_view rest)> ownLine;

    void Play(std::string_view text);
    void PlayFile(const std::string& path);
    int PictureCount() const { return count; }

private:
    void PlayLine(std::string_view line);
    std::optional<Vec2> FindPlace(std::string_view word) const;

    Driver& driver;
    std::string pictures;  // empty: no pictures are taken
    int count;
};

}  // namespace engine
