#include "engine/assets/Texture.h"

#include <stdexcept>

namespace engine {

Texture::Texture(std::string name, std::string bytes) : Asset(std::move(name)), bytes(std::move(bytes))
{
    auto stated = Picture::SizeOf(this->bytes);
    if (!stated) throw std::runtime_error(this->name + " is no picture");
    size = *stated;
}

Texture::Texture(std::string name, Picture picture)
    : Asset(std::move(name)), picture(std::move(picture)), size(this->picture.GetSize())
{
}

const Picture& Texture::Pixels() const
{
    if (!bytes.empty()) {
        auto decoded = decoding.valid() ? decoding.get() : Picture::Decode(bytes, name);
        // A damaged picture shows in a colour that nobody overlooks.
        picture = decoded ? std::move(*decoded) : Picture(size.width, size.height, {255, 0, 255, 255});
        bytes = {};
    }
    return picture;
}

void Texture::DecodeAhead()
{
    if (bytes.empty() || decoding.valid()) return;
    decoding = std::async(std::launch::async, [this] { return Picture::Decode(bytes, name); });
}

void Texture::SetPicture(Picture changed)
{
    decoding = {};
    bytes = {};
    picture = std::move(changed);
    size = picture.GetSize();
    revision++;
}

void Texture::Add(const Picture& piece, int x, int y)
{
    Pixels();  // decoded by now
    for (int row = 0; row < piece.Height(); row++) {
        for (int column = 0; column < piece.Width(); column++) {
            picture.Set(x + column, y + row, piece.At(column, row));
        }
    }
    additions++;
}

}  // namespace engine
