#include "engine/assets/NamedBox.h"

namespace engine {
namespace {

// Letters of 3 x 5 dots: a row is one octal digit, the highest bit on the left.
constexpr std::string_view letters = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_-./ ";
constexpr int dots[] = {
    075557, 026227, 071747, 071717, 055711, 074717, 074757, 071122, 075757, 075717,                          // 0-9
    025755, 065656, 034443, 065556, 074647, 074644, 034553, 055755, 072227, 011152, 055655, 044447, 057755,  // A-M
    065555, 025552, 065644, 025573, 065655, 034216, 072222, 055557, 055552, 055775, 055255, 055222, 071247,  // N-Z
    000007, 000700, 000002, 011244, 000000};
constexpr int unknown = 071202;

int DotsOf(char letter)
{
    if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
    size_t place = letters.find(letter);
    return place == letters.npos ? unknown : dots[place];
}

}  // namespace

Picture NamedBox(std::string_view name)
{
    constexpr int side = 96, edge = 3, dot = 2, columns = (side - 4 * edge) / (4 * dot);
    constexpr Pixel frame{200, 60, 160, 255}, ground{255, 225, 245, 255}, ink{90, 20, 70, 255};
    Picture box(side, side, frame);
    box.Fill(edge, edge, side - 2 * edge, side - 2 * edge, ground);
    for (size_t i = 0; i < name.size(); i++) {
        int left = 2 * edge + int(i % columns) * 4 * dot, top = 2 * edge + int(i / columns) * 6 * dot;
        if (top + 5 * dot > side - edge) break;
        for (int bit = 0; bit < 15; bit++) {
            if (DotsOf(name[i]) >> (14 - bit) & 1) box.Fill(left + bit % 3 * dot, top + bit / 3 * dot, dot, dot, ink);
        }
    }
    return box;
}

}  // namespace engine
