#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// Text with these tags:
//     <color=#RRGGBBAA>  <#RRGGBB>  <color=red>  </color>   <size=24> </size>   <sprite name=icon_coin>
//     <link=guide> </link>
// Everything else is plain text.
struct RichText {
    struct Letter {
        char32_t code;               // 0 for a sprite
        std::optional<Color> color;  // none: the label's own
        float size;                  // 0: the label's own
        int name;                    // index of the sprite's name in `names`; -1 for a letter
        int link;                    // index of the link's name in `names`; -1 for none
    };
    std::vector<Letter> letters;
    std::vector<std::string> names;

    static RichText Read(std::string_view text);

    // Makes all tags plain text, for names and messages that players wrote. Only the first `most` letters remain,
    // because a name from another client may be endless.
    static std::string Escape(std::string_view text, size_t most = 500);
};

}  // namespace engine
