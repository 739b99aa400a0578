#include "engine/assets/Texture.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/core/Time.h"

namespace engine {
namespace {

// What was decoded from its file, or soon will be, in the order of the last use. When there is much of it, what has
// been unused for the longest time is let go, and decoded anew when somebody wants it.
struct Decoded {
    Ref<const Texture> texture;
    double lastUse;
};
std::vector<Decoded> decoded;
constexpr double inUseSeconds = 1;
constexpr int64_t bytesKept = 48 << 20;

int64_t DecodedBytes()
{
    int64_t bytes = 0;
    for (const Decoded& one : decoded) {
        if (one.texture) bytes += int64_t(one.texture->Width()) * one.texture->Height() * sizeof(Pixel);
    }
    return bytes;
}

}  // namespace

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
    if (bytes.empty()) return picture;
    NoteUse();
    if (picture.Width() > 0) return picture;
    auto fresh = decoding.valid() ? decoding.get() : Picture::Decode(bytes, name);
    // A damaged picture shows in a colour that nobody overlooks.
    picture = fresh ? std::move(*fresh) : Picture(size.width, size.height, {255, 0, 255, 255});
    return picture;
}

void Texture::DecodeAhead()
{
    if (bytes.empty() || picture.Width() > 0 || decoding.valid()) return;
    NoteUse();
    decoding = std::async(std::launch::async, [this] { return Picture::Decode(bytes, name); });
}

void Texture::NoteUse() const
{
    std::erase_if(decoded, [this](const Decoded& one) { return one.texture.Get() == this; });
    decoded.push_back({this, Time::RealTime()});
}

void Texture::DropUnusedPixels()
{
    auto isUnused = [](const Decoded& one) { return std::abs(Time::RealTime() - one.lastUse) > inUseSeconds; };
    while (DecodedBytes() > bytesKept && isUnused(decoded.front())) {
        const Texture* texture = decoded.front().texture.Get();
        if (texture && !texture->bytes.empty()) {
            texture->decoding = {};
            texture->picture = {};
        }
        decoded.erase(decoded.begin());
    }
}

void Texture::SetPicture(Picture changed)
{
    decoding = {};
    bytes = {};
    picture = std::move(changed);
    size = picture.GetSize();
    additions.clear();
    revision++;
}

void Texture::Add(const Picture& piece, int x, int y)
{
    Pixels();  // decoded by now
    bytes = {};
    for (int row = 0; row < piece.Height(); row++) {
        for (int column = 0; column < piece.Width(); column++) {
            picture.Set(x + column, y + row, piece.At(column, row));
        }
    }
    additions.push_back({float(x), float(y), float(piece.Width()), float(piece.Height())});
}

}  // namespace engine
