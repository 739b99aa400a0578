#pragma once
#include <string>
#include <string_view>

namespace engine {

// Where things that stand in a line go. Templates say right, left, up or down.
enum class ScrollDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

bool ReadField(std::string_view text, ScrollDirection& value);
std::string WriteField(ScrollDirection value);

}  // namespace engine
