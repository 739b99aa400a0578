#include "tools/pack/SpriteArchive.h"

#include <png.h>

#include <algorithm>
#include <map>
#include <span>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Json.h"
#include "tools/pack/Layout.h"
#include "tools/pack/Parallel.h"

namespace pack {
namespace {

// The game decodes a whole atlas when one of its sprites is shown. So atlases are small, and a sprite that would fill
// half of one gets an atlas of its own.
constexpr int atlasSize = 512, largestInAtlas = 256, largest = 2048;

// The list as the game reads it.
struct Entry {
    std::string name;
    int atlas = 0, x = 0, y = 0, w = 0, h = 0;
    std::vector<float> pivot;
    std::vector<int> border;
    float units = 64;
};
RECORD(Entry, name, atlas, x, y, w, h, pivot, border, units)
struct List {
    std::vector<Entry> sprites;
};
RECORD(List, sprites)

// Every sprite is framed by a copy of its own edge, else its neighbours would shine through when it is stretched.
void PutWithEdge(Picture& atlas, const Picture& picture, int left, int top)
{
    for (int y = -1; y <= picture.Height(); ++y) {
        for (int x = -1; x <= picture.Width(); ++x) {
            atlas.Set(left + x, top + y,
                      picture.At(std::clamp(x, 0, picture.Width() - 1), std::clamp(y, 0, picture.Height() - 1)));
        }
    }
}

// Places the sprites from the first one to the end of its list, and makes the atlases for them.
std::vector<Layout::Place> PlaceList(std::span<const Sprite> sprites, std::vector<Picture>& atlases)
{
    auto end = std::find_if(sprites.begin(), sprites.end(), [&](auto& one) { return one.list != sprites[0].list; });
    Layout layout(atlasSize);
    std::vector<Layout::Place> places;
    std::vector<Picture> own;
    for (auto sprite = sprites.begin(); sprite != end; ++sprite) {
        int width = sprite->picture.Width() + 2, height = sprite->picture.Height() + 2;
        if (std::max(width, height) > largest) throw Failure("the sprite " + sprite->name + " is too large");
        if (std::max(width, height) > largestInAtlas) {
            own.emplace_back(width, height);
            places.push_back({-int(own.size())});
        } else {
            places.push_back(layout.Add(width, height));
        }
    }
    const int first = int(atlases.size());
    for (Layout::Place& place : places)
        place.page = first + (place.page < 0 ? layout.Pages() - place.page - 1 : place.page);
    for (int i = 0; i < layout.Pages(); ++i) atlases.emplace_back(atlasSize, layout.UsedHeight(i));
    atlases.insert(atlases.end(), std::make_move_iterator(own.begin()), std::make_move_iterator(own.end()));
    return places;
}

// Writes a PNG without filters. Our pictures have large areas of one colour, so this makes them smaller and nearly
// twice as fast to decode.
std::string ToPng(const Picture& picture)
{
    std::string bytes;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    auto write = [](png_structp png, png_bytep from, size_t count) {
        static_cast<std::string*>(png_get_io_ptr(png))->append(reinterpret_cast<const char*>(from), count);
    };
    png_set_write_fn(png, &bytes, write, nullptr);
    png_set_IHDR(png, info, png_uint_32(picture.Width()), png_uint_32(picture.Height()), 8, PNG_COLOR_TYPE_RGBA,
                 PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_filter(png, 0, PNG_FILTER_NONE);
    png_set_compression_level(png, 9);
    png_write_info(png, info);
    for (int y = 0; y < picture.Height(); ++y)
        png_write_row(png, reinterpret_cast<png_const_bytep>(&picture.Pixels()[size_t(y) * size_t(picture.Width())]));
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

}  // namespace

std::vector<Sprite> DrawSprites(const std::string& folder)
{
    std::vector<Recipe> recipes;
    std::map<std::string, std::string> places;
    for (const std::string& file : engine::Files::List(folder, "*.txt")) {
        for (const Line& line : Line::ReadFile(folder + "/" + file)) {
            for (Recipe& recipe : ReadRecipes(line)) {
                auto [before, isNew] = places.emplace(recipe.name, recipe.place);
                if (!isNew) line.Fail(recipe.name + " stands already in " + before->second);
                if (recipe.id && !places.emplace(std::to_string(recipe.id), recipe.place).second) {
                    line.Fail("the id " + std::to_string(recipe.id) + " has a sprite already");
                }
                recipes.push_back(std::move(recipe));
            }
        }
    }
    if (recipes.empty()) throw Failure(folder + ": no sprites are listed here");

    Glyphs glyphs;
    std::vector<Sprite> sprites(recipes.size());
    Parallel(int(recipes.size()), [&](int i) {
        sprites[i] = DrawSprite(recipes[i], folder, glyphs);
        sprites[i].list = recipes[i].place.substr(0, recipes[i].place.rfind(':'));
    });
    return sprites;
}

void WriteSprites(const std::vector<Sprite>& sprites, const std::string& path)
{
    // Each list has its own atlases, because the game decodes only those of which something is shown.
    std::vector<Picture> atlases;
    std::vector<Layout::Place> places;
    while (places.size() < sprites.size()) {
        auto next = PlaceList(std::span(sprites).subspan(places.size()), atlases);
        places.insert(places.end(), next.begin(), next.end());
    }

    List list;
    for (size_t i = 0; i < sprites.size(); ++i) {
        const Sprite& sprite = sprites[i];
        auto [page, x, y] = places[i];
        PutWithEdge(atlases[page], sprite.picture, x + 1, y + 1);
        list.sprites.push_back({sprite.name,
                                page,
                                x + 1,
                                y + 1,
                                sprite.picture.Width(),
                                sprite.picture.Height(),
                                {sprite.pivot.begin(), sprite.pivot.end()},
                                {sprite.border.begin(), sprite.border.end()},
                                sprite.units});
        if (!sprite.id) continue;
        Entry byId = list.sprites.back();
        byId.name = std::to_string(sprite.id);
        list.sprites.push_back(std::move(byId));
    }

    engine::Archive::Entries entries(atlases.size());
    Parallel(int(atlases.size()),
             [&](int i) { entries[i] = {"atlas_" + std::to_string(i) + ".png", ToPng(atlases[i])}; });
    entries.emplace_back("atlas.json", engine::ToJson(list));
    if (!engine::Archive::Create(path, entries)) throw Failure(path + ": cannot be written");
}

}  // namespace pack
