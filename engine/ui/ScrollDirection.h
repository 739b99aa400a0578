#pragma once
#include <string>
#include <string_view>

namespace engine {

// The direction in which the rows of a list, the children of a layout or the filling of a bar go on. Templates write
// right, left, up or down.
enum class ScrollDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

bool ReadField(std::string_view text, ScrollDirection& value);
std::string WriteField(ScrollDirection value);

}  // namespace engine
