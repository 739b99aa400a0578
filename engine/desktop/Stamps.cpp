#include "engine/desktop/Stamps.h"

#include "engine/assets/Texture.h"
#include "engine/desktop/SoftMesh.h"
#include "engine/desktop/SoftPicture.h"

namespace engine {
namespace {

constexpr int64_t bytesAllowed = 32 << 20;

uint32_t Bytes(const Color& ink)
{
    auto byte = [](float v) { return uint32_t(Clamp01(v) * 255 + 0.5f); };
    return byte(ink.r) << 24 | byte(ink.g) << 16 | byte(ink.b) << 8 | byte(ink.a);
}

// Rounds the opacity of large pictures to one of a few steps, so that a picture that fades in or out can reuse its
// stamps.
Color InSteps(Color ink, int width, int height)
{
    constexpr float steps = 32;
    if (width * height > 64 * 64) ink.a = std::round(ink.a * steps) / steps;
    return ink;
}

}  // namespace

Stamps::Stamps() = default;
Stamps::~Stamps() = default;

size_t Stamps::Hash::operator()(const Key& key) const
{
    uint64_t hash = uint64_t(key.texture.slot) << 32 | key.ink;
    auto add = [&](uint64_t value) { hash = (hash ^ value) * 0x9E3779B97F4A7C15u; };
    add(uint64_t(std::bit_cast<uint32_t>(key.part.x)) << 32 | std::bit_cast<uint32_t>(key.part.y));
    add(uint64_t(uint32_t(key.width)) << 32 | uint32_t(key.height));
    add(key.mesh);
    // Equal keys need equal hashes, but -0 and 0 are equal and have different bits.
    if (key.across.x != 0) add(uint64_t(std::bit_cast<uint32_t>(key.across.x)) << 32 | key.revision);
    return hash ^ hash >> 32;
}

Stamps::Key Stamps::MakeKey(const Texture& texture, const Rect& part, int width, int height, const Color& ink,
                            Blend blend)
{
    return {Life(&texture), texture.Revision(), part, width, height, Bytes(ink), blend};
}

int64_t Stamps::SizeOfSource(const Key& key) { return int64_t(key.width) * key.height * sizeof(Four); }

template <class Fill>
const Stamp& Stamps::Make(const Key& key, int width, int height, Fill fill)
{
    Made& one = made[key];
    one.lastUsed = frame;
    if (!one.stamp) {
        Sheet picture(width, height);
        fill(picture);
        if (key.blend == Blend::Add) {
            // Pixels without opacity are added to those below.
            for (uint32_t& pixel : picture.pixels) pixel &= 0xFFFFFF;
        }
        one.stamp.emplace(picture);
        one.made = frame;
        bytes += one.stamp->Bytes();
    }
    return *one.stamp;
}

const Stamp& Stamps::Upright(const Texture& texture, const Rect& part, int width, int height, const Color& ink,
                             Blend blend)
{
    Color seen = InSteps(ink, width, height);
    return Make(MakeKey(texture, part, width, height, seen, blend), width, height,
                [&](Sheet& to) { SoftPicture::Copy(to, texture.Pixels(), part, seen); });
}

const Stamp& Stamps::Turned(const Texture& texture, const Rect& part, Vec2 across, Vec2 down, Vec2 corner,
                            const Color& ink, Blend blend)
{
    int width = std::max(1, int(std::lround(across.Length()))), height = std::max(1, int(std::lround(down.Length())));
    Key key = MakeKey(texture, part, width, height, ink, blend);
    RotationSource& source = rotationSources[key];
    source.lastUsed = frame;
    if (!source.picture) {
        source.picture = std::make_unique<SoftPicture>(texture.Pixels(), part, width, height, ink);
        bytes += SizeOfSource(key);
    }

    key.across = across;
    key.down = down;
    key.corner = corner;
    Vec2 far{corner.x + std::max(across.x, 0.0f) + std::max(down.x, 0.0f),
             corner.y + std::max(across.y, 0.0f) + std::max(down.y, 0.0f)};
    return Make(key, int(std::ceil(far.x)) + 1, int(std::ceil(far.y)) + 1,
                [&](Sheet& to) { source.picture->Turn(to, corner, across, down); });
}

const Stamp& Stamps::Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                          Vec2 corner, int width, int height, Blend blend)
{
    Key key{.texture = Life(texture), .width = width, .height = height, .blend = blend, .corner = corner};
    if (texture) key.revision = texture->Revision();
    auto add = [&key](std::string_view bytes) {
        key.mesh = (key.mesh ^ std::hash<std::string_view>()(bytes)) * 0x9E3779B97F4A7C15u;
    };
    add({reinterpret_cast<const char*>(vertices.data()), vertices.size_bytes()});
    add({reinterpret_cast<const char*>(indices.data()), indices.size_bytes()});
    return Make(key, width, height, [&](Sheet& to) {
        SoftMesh::Draw(to, corner, texture ? &texture->Pixels() : nullptr, vertices, indices);
    });
}

template <class Unwanted>
void Stamps::Drop(Unwanted unwanted)
{
    std::erase_if(made, [&](const auto& one) {
        if (!unwanted(one.second)) return false;
        if (one.second.stamp) bytes -= one.second.stamp->Bytes();
        return true;
    });
}

void Stamps::DropOlderThan(int64_t frames)
{
    std::erase_if(rotationSources, [&](const auto& one) {
        if (one.second.lastUsed >= frame - frames) return false;
        bytes -= SizeOfSource(one.first);
        return true;
    });
    Drop([&](const Made& one) { return one.lastUsed < frame - frames; });
}

void Stamps::EndFrame()
{
    frame++;
    if (bytes < bytesAllowed) return;
    // First drop stamps that were used in only one frame. Most show objects that turn or fly, and can hardly
    // ever be reused.
    Drop([&](const Made& one) { return one.made == one.lastUsed && one.lastUsed < frame - 1; });
    // Then drop those that were unused for the longest time. Objects that move to and fro, like foam, need the same
    // stamps again after some seconds.
    for (int64_t age = 512; age > 0 && bytes > bytesAllowed * 3 / 4; age /= 2) DropOlderThan(age);
}

}  // namespace engine
