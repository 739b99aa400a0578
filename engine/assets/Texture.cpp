#include "engine/assets/Texture.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/core/Time.h"

namespace engine {
namespace {

// The textures that were decoded from their files, in the order of their last use. When their pixels take more than
// `bytesKept`, those that were unused for the longest time are freed, and decoded anew when they are needed again.
struct Decoded {
    Ref<const Texture> texture;
    double lastUse;
};
std::vector<Decoded> decoded;
constexpr double inUseSeconds = 1;
constexpr int64_t bytesKept = 16 << 20;

// The textures that wait to be decoded ahead. Only `atOnce` are decoded at the same time, because decoding takes
// additional memory.
std::deque<Ref<const Texture>> waiting;
constexpr size_t atOnce = 4;

bool IsOpaque(Pixel pixel) { return pixel.a > 127; }

int64_t DecodedBytes()
{
    int64_t bytes = 0;
    for (const Decoded& one : decoded) {
        if (one.texture) bytes += int64_t(one.texture->Width()) * one.texture->Height() * sizeof(Pixel);
    }
    return bytes;
}

}  // namespace

Texture::Texture(std::string name, std::string bytes) : Asset(std::move(name)), isOfFile(true), bytes(std::move(bytes))
{
    auto stated = Picture::SizeOf(this->bytes);
    if (!stated) throw std::runtime_error(this->name + " is no picture");
    size = *stated;
    // Otherwise the magenta rectangle that is shown instead would fill the memory.
    if (int64_t(size.width) * size.height > PictureLimits().pixels) {
        throw std::runtime_error(this->name + " is too large");
    }
}

Texture::Texture(std::string name, Picture picture)
    : Asset(std::move(name)), picture(std::move(picture)), size(this->picture.GetSize())
{
}

const Picture& Texture::Pixels() const
{
    if (!isOfFile) return picture;
    NoteUse();
    if (picture.Width() > 0) return picture;
    DecodeWaiting();  // lets other threads decode the next ones while this thread decodes or waits for this one
    auto fresh = decoding.valid() ? decoding.get() : Picture::Decode(Bytes(), name);
    // A damaged picture is shown as a magenta rectangle.
    picture = fresh ? std::move(*fresh) : Picture(size.width, size.height, {255, 0, 255, 255});
    if (readAgain) bytes = std::string();
    if (opaque.empty()) {
        const std::vector<Pixel>& pixels = picture.Pixels();
        opaque.resize(pixels.size());
        std::transform(pixels.begin(), pixels.end(), opaque.begin(), IsOpaque);
    }
    return picture;
}

bool Texture::IsOpaqueAt(int x, int y) const
{
    if (!isOfFile) return IsOpaque(picture.At(x, y));
    if (x < 0 || x >= size.width || y < 0 || y >= size.height) return false;
    if (opaque.empty()) Pixels();
    return opaque[size_t(y) * size_t(size.width) + size_t(x)];
}

const std::string& Texture::Bytes() const
{
    if (bytes.empty() && readAgain) bytes = readAgain().value_or("");
    return bytes;
}

bool Texture::DecodeAhead() const
{
    if (!isOfFile || picture.Width() > 0) return true;
    if (decoding.valid()) return decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    if (std::ranges::none_of(waiting, [this](const auto& one) { return one.Get() == this; })) waiting.push_back(this);
    DecodeWaiting();
    return false;
}

void Texture::DecodeWaiting()
{
    auto isBusy = [](const Decoded& one) {
        using namespace std::chrono;
        return one.texture && one.texture->decoding.valid() &&
               one.texture->decoding.wait_for(seconds(0)) != std::future_status::ready;
    };
    for (size_t busy = size_t(std::ranges::count_if(decoded, isBusy)); busy < atOnce && !waiting.empty();) {
        const Texture* next = waiting.front().Get();
        waiting.pop_front();
        if (!next || next->picture.Width() > 0 || next->decoding.valid()) continue;
        next->NoteUse();
        next->decoding = std::async(
            std::launch::async, [&bytes = next->Bytes(), &name = next->name] { return Picture::Decode(bytes, name); });
        busy++;
    }
}

void Texture::Tidy()
{
    DecodeWaiting();
    // The last use may be later than now, because real time begins anew with each game.
    auto isUnused = [](const Decoded& one) { return std::abs(Time::RealTime() - one.lastUse) > inUseSeconds; };
    while (DecodedBytes() > bytesKept && isUnused(decoded.front())) {
        const Texture* texture = decoded.front().texture.Get();
        if (texture && texture->isOfFile) {
            texture->decoding = {};
            texture->picture = {};
        }
        decoded.erase(decoded.begin());
    }
}

void Texture::NoteUse() const
{
    std::erase_if(decoded, [this](const Decoded& one) { return one.texture.Get() == this; });
    decoded.push_back({this, Time::RealTime()});
}

void Texture::SetPicture(Picture changed)
{
    decoding = {};
    isOfFile = false;
    bytes = {};
    picture = std::move(changed);
    size = picture.GetSize();
    additions.clear();
    revision++;
}

void Texture::Add(const Picture& piece, int x, int y)
{
    Pixels();  // decodes the old pixels if necessary
    isOfFile = false;
    bytes = {};
    for (int row = 0; row < piece.Height(); row++) {
        for (int column = 0; column < piece.Width(); column++) {
            picture.Set(x + column, y + row, piece.At(column, row));
        }
    }
    additions.push_back({float(x), float(y), float(piece.Width()), float(piece.Height())});
}

}  // namespace engine
