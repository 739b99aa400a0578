#pragma once
#include <map>
#include <mutex>
#include <string>

#include "engine/assets/Picture.h"

namespace pack {

struct FontFile {
    std::string path;
    int index = 0;  // which font of a collection
};

// A font of this machine by its family, such as "LXGW WenKai:bold". If it is missing, throws a Failure that names
// the package.
FontFile FindFont(const std::string& family, const std::string& package);

// Pictures of the colour emoji font, cut to their visible part. May be used from any thread.
class Glyphs {
public:
    Glyphs();
    ~Glyphs();
    Glyphs(const Glyphs&) = delete;
    const engine::Picture& Get(const std::string& glyph);  // empty when the font has none

private:
    std::mutex lock;
    void* font = nullptr;
    std::map<std::string, engine::Picture> drawn;
};

// Draws the small texts on the overview of all sprites (Sheet.h).
class Label {
public:
    explicit Label(int size);
    ~Label();
    Label(const Label&) = delete;
    engine::Picture Draw(const std::string& text, engine::Pixel color) const;

private:
    void* font = nullptr;
};

}  // namespace pack
