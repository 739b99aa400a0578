#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// Text with tags, as tables, translators and players write it:
//     <color=#RRGGBBAA>  <#RRGGBB>  <color=red>  </color>   <size=24> </size>   <sprite name=icon_coin>
//     <link=guide> </link>
// Whatever is no such tag is text.
struct RichText {
    struct Letter {
        char32_t code;               // 0 for a sprite
        std::optional<Color> color;  // none: the label's own
        float size;                  // 0: the label's own
        int name;                    // of the sprite, in `names`; -1 for none
        int link;                    // as well
    };
    std::vector<Letter> letters;
    std::vector<std::string> names;

    static RichText Read(std::string_view text);

    // The same words without any power: for names and messages that other players wrote.
    static std::string Escape(std::string_view text);
};

}  // namespace engine
