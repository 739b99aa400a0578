#include "tools/pack/Sheet.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace pack {
namespace {

constexpr int sheetWidth = 1334;
constexpr float scale = 44;  // pixels a world unit
constexpr int rowHeight = 150, columnWidth = 132;
constexpr int cellWidth = 133, cellHeight = 112, nameHeight = 20;
constexpr Pixel grass{155, 209, 96, 255}, ink{75, 49, 99, 255};

Picture Fitted(const Picture& picture, float factor)
{
    int width = std::max(1, int(std::lround(float(picture.Width()) * factor)));
    int height = std::max(1, int(std::lround(float(picture.Height()) * factor)));
    return picture.Scaled(width, height);
}

// Draws a sprite in the size that it has on the map, with its pivot at a point.
void Stand(Picture& sheet, const Sprite& sprite, int x, int y, float size = 1)
{
    Picture picture = Fitted(sprite.picture, size * scale / sprite.units);
    Put(sheet, picture, x - int(sprite.pivot[0] * float(picture.Width())),
        y - int((1 - sprite.pivot[1]) * float(picture.Height())));
}

std::string StemOf(const std::string& name) { return name.substr(0, name.find_last_not_of("0123456789") + 1); }

}  // namespace

Picture DrawSheet(const std::vector<Sprite>& sprites)
{
    std::vector<std::vector<const Sprite*>> chains;
    std::vector<const Sprite*> others;
    std::map<std::string, int> counts;
    for (const Sprite& sprite : sprites) ++counts[StemOf(sprite.name)];
    for (const Sprite& sprite : sprites) {
        std::string stem = StemOf(sprite.name);
        if (counts[stem] < 5 || sprite.units == 64) {
            others.push_back(&sprite);
            continue;
        }
        if (chains.empty() || StemOf(chains.back()[0]->name) != stem) chains.emplace_back();
        chains.back().push_back(&sprite);
    }

    int columns = sheetWidth / cellWidth, rows = (int(others.size()) + columns - 1) / columns;
    Picture sheet(sheetWidth, int(chains.size()) * rowHeight + rows * cellHeight, grass);
    Label label(13);
    auto find = [&](std::string_view name) {
        return std::find_if(sprites.begin(), sprites.end(), [&](const Sprite& s) { return s.name == name; });
    };
    auto ground = find("ground_1"), shadow = find("soft_spot");
    int top = 0;
    for (const auto& chain : chains) {
        for (size_t i = 0; i < chain.size(); ++i) {
            int x = int(i) * columnWidth + columnWidth / 2 + 6, y = top + rowHeight - 32;
            if (ground != sprites.end()) Stand(sheet, *ground, x, y, 0.85f);
            if (shadow != sprites.end()) {
                Picture soft = Painted(Fitted(shadow->picture, 0.55f), {.tint = engine::Color::Hex(0x1F4A44)});
                for (int v = 0; v < soft.Height(); ++v) {
                    for (int u = 0; u < soft.Width(); ++u) {
                        Pixel pixel = soft.At(u, v);
                        pixel.a = uint8_t(pixel.a * 6 / 10);
                        soft.Set(u, v, pixel);
                    }
                }
                Put(sheet, soft, x - soft.Width() / 2, y + 10 - soft.Height() / 2);
            }
            Stand(sheet, *chain[i], x, y + 10);
        }
        Put(sheet, label.Draw(StemOf(chain[0]->name), ink), 4, top + 2);
        top += rowHeight;
    }
    for (size_t i = 0; i < others.size(); ++i) {
        const Picture& picture = others[i]->picture;
        int left = int(i) % columns * cellWidth, y = top + int(i) / columns * cellHeight;
        float fit = std::min({1.f, float(cellWidth - 12) / float(picture.Width()),
                              float(cellHeight - nameHeight - 8) / float(picture.Height())});
        Picture small = Fitted(picture, fit);
        Put(sheet, small, left + (cellWidth - small.Width()) / 2, y + (cellHeight - nameHeight - small.Height()) / 2);
        Picture name = label.Draw(others[i]->name, ink);
        Put(sheet, name, left + std::max(0, (cellWidth - name.Width()) / 2), y + cellHeight - nameHeight);
    }
    return sheet;
}

}  // namespace pack
