#include "engine/assets/Texture.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/core/Time.h"

namespace engine {
namespace {

// What was decoded from its file, and what nobody has wanted for a while is decoded anew when somebody does. When there
// is much of it, a shorter while will do.
struct Decoded {
    Ref<const Texture> texture;
    double lastUse;
};
std::vector<Decoded> decoded;
constexpr double keptSeconds = 10, keptSecondsOfMuch = 1;
constexpr int64_t much = 48 << 20;  // bytes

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
    const double now = Time::RealTime();
    auto own = std::find_if(decoded.begin(), decoded.end(), [this](auto& one) { return one.texture.Get() == this; });
    if (own != decoded.end()) {
        own->lastUse = now;
        return picture;
    }
    const double kept = DecodedBytes() > much ? keptSecondsOfMuch : keptSeconds;
    std::erase_if(decoded, [now, kept](const Decoded& one) {
        if (std::abs(now - one.lastUse) < kept) return false;
        if (one.texture) one.texture->picture = {};
        return true;
    });
    auto fresh = decoding.valid() ? decoding.get() : Picture::Decode(bytes, name);
    // A damaged picture shows in a colour that nobody overlooks.
    picture = fresh ? std::move(*fresh) : Picture(size.width, size.height, {255, 0, 255, 255});
    decoded.push_back({this, now});
    return picture;
}

void Texture::DecodeAhead()
{
    if (bytes.empty() || picture.Width() > 0 || decoding.valid()) return;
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
    bytes = {};
    for (int row = 0; row < piece.Height(); row++) {
        for (int column = 0; column < piece.Width(); column++) {
            picture.Set(x + column, y + row, piece.At(column, row));
        }
    }
    additions++;
}

}  // namespace engine
