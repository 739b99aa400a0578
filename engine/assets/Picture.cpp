#include "engine/assets/Picture.h"

#include <SDL_image.h>

#include <charconv>

#include "engine/assets/Scaling.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

enum class Kind { None, Png, Jpeg, Svg };

Kind KindOf(std::string_view bytes)
{
    // The IHDR chunk must come first, because SizeOf reads the size at a fixed place. The decoder also accepts a later
    // one, whose size would not have been compared with the limits.
    if (bytes.starts_with("\x89PNG\r\n\x1A\n") && bytes.substr(0, 16).ends_with("IHDR")) return Kind::Png;
    if (bytes.starts_with("\xFF\xD8\xFF")) return Kind::Jpeg;
    return bytes.substr(0, 1000).find("<svg") != bytes.npos ? Kind::Svg : Kind::None;
}

// Reads a big-endian number, as in PNG and JPEG files.
int Number(std::string_view bytes, size_t from, size_t count)
{
    uint32_t value = 0;
    for (size_t i = from; i < from + count; i++) value = value << 8 | uint8_t(i < bytes.size() ? bytes[i] : 0);
    return int(value);
}

Picture::Size JpegSize(std::string_view bytes)
{
    // A JPEG is a series of segments, each with one or more bytes FF, a marker and a length. The size is in the segment
    // with a marker from C0 to CF, except C4, C8 and CC.
    for (size_t at = 2; at + 9 < bytes.size() && uint8_t(bytes[at]) == 0xFF; at += 2 + Number(bytes, at + 2, 2)) {
        while (at + 9 < bytes.size() && uint8_t(bytes[at + 1]) == 0xFF) at++;
        int mark = uint8_t(bytes[at + 1]);
        if (mark < 0xC0 || (mark >= 0xD0 && mark <= 0xD9)) return {};  // a marker without a length
        if (mark >= 0xC0 && mark <= 0xCF && mark != 0xC4 && mark != 0xC8 && mark != 0xCC) {
            return {Number(bytes, at + 7, 2), Number(bytes, at + 5, 2)};
        }
    }
    return {};
}

Picture::Size SvgSize(std::string_view bytes)
{
    std::string_view tag = bytes.substr(bytes.find("<svg"));
    tag = tag.substr(0, tag.find('>'));
    // The n-th number of an attribute; "100%" counts as missing.
    auto number = [tag](std::string_view attribute, int n) {
        size_t at = tag.find(attribute);
        if (at == tag.npos) return 0.0;
        at = std::min(at + attribute.size() + 1, tag.size());
        const char* from = tag.data() + at;
        const char* end = tag.data() + tag.size();
        double value = 0;
        for (int i = 0; i <= n; i++) {
            while (from < end && (*from == ' ' || *from == ',')) from++;
            auto read = std::from_chars(from, end, value);
            if (read.ec != std::errc()) return 0.0;
            from = read.ptr;
        }
        return from < end && *from == '%' ? 0.0 : value;
    };
    double width = number(" width=", 0), height = number(" height=", 0);
    if (width <= 0) width = number(" viewBox=", 2);
    if (height <= 0) height = number(" viewBox=", 3);
    return {int(std::ceil(std::clamp(width, 0.0, 1e6))), int(std::ceil(std::clamp(height, 0.0, 1e6)))};
}

struct Free {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, Free>;

SDL_RWops* Reader(std::string_view bytes) { return SDL_RWFromConstMem(bytes.data(), int(bytes.size())); }

// A surface for SDL that uses the picture's own pixels, so it must not outlive the picture.
Surface SurfaceOf(const Picture& picture)
{
    auto* pixels = const_cast<Pixel*>(picture.Pixels().data());
    return Surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels, picture.Width(), picture.Height(), 32,
                                                      picture.Width() * 4, SDL_PIXELFORMAT_RGBA32));
}

// Gives `write` a file in memory and returns what was written into it; "" when `write` fails.
std::string Written(const std::function<int(SDL_RWops*)>& write)
{
    std::string bytes;
    SDL_RWops* file = SDL_AllocRW();
    file->type = SDL_RWOPS_UNKNOWN;
    file->hidden.unknown.data1 = &bytes;
    file->write = [](SDL_RWops* self, const void* data, size_t size, size_t count) {
        static_cast<std::string*>(self->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    file->size = [](SDL_RWops* self) { return Sint64(static_cast<std::string*>(self->hidden.unknown.data1)->size()); };
    // Bytes are only appended, so the position is always the end.
    file->seek = [](SDL_RWops* self, Sint64, int) { return self->size(self); };
    file->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t(0); };
    file->close = [](SDL_RWops*) { return 0; };
    if (write(file) != 0) bytes.clear();
    SDL_FreeRW(file);
    return bytes;
}

}  // namespace

Picture::Picture(int width, int height, Pixel fill)
    : width(std::max(width, 0)), height(std::max(height, 0)), pixels(size_t(this->width) * size_t(this->height), fill)
{
}

std::optional<Picture::Size> Picture::SizeOf(std::string_view bytes)
{
    Size size;
    switch (KindOf(bytes)) {
        case Kind::None:
            return {};
        case Kind::Png:
            size = {Number(bytes, 16, 4), Number(bytes, 20, 4)};
            break;
        case Kind::Jpeg:
            size = JpegSize(bytes);
            break;
        case Kind::Svg:
            size = SvgSize(bytes);
            break;
    }
    if (size.width <= 0 || size.height <= 0) return {};
    return size;
}

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string_view name, PictureLimits limits)
{
    // SVG is refused: a few bytes of it can take hours to draw, and the limits only concern sizes.
    bool isSvg = KindOf(bytes) == Kind::Svg;
    return DecodeAt(isSvg ? Size() : SizeOf(bytes).value_or(Size()), bytes, name, limits);
}

std::optional<Picture> Picture::DecodeSvg(std::string_view bytes, Size fit, std::string_view name)
{
    Size size = KindOf(bytes) == Kind::Svg ? SizeOf(bytes).value_or(Size()) : Size();
    double scale = std::min(fit.width > 0 && size.width > 0 ? double(fit.width) / size.width : HUGE_VAL,
                            fit.height > 0 && size.height > 0 ? double(fit.height) / size.height : HUGE_VAL);
    if (scale != HUGE_VAL) {
        auto side = [scale](int old) { return int(std::clamp(std::round(old * scale), 1.0, 1e6)); };
        size = {side(size.width), side(size.height)};
    }
    return DecodeAt(size, bytes, name, {});
}

std::optional<Picture> Picture::DecodeAt(Size size, std::string_view bytes, std::string_view name, PictureLimits limits)
{
    auto refuse = [name](std::string_view reason) {
        Log::Error(Format("Cannot show {0}: {1}", name, reason));
        return std::nullopt;
    };
    if (size == Size()) return refuse("its format is unknown or not allowed here");
    if (bytes.size() > limits.bytes) return refuse(Format("{0} bytes are too many", bytes.size()));
    if (int64_t(size.width) * size.height > limits.pixels) {
        return refuse(Format("{0} x {1} pixels are too many", size.width, size.height));
    }

    SDL_RWops* file = Reader(bytes);
    Surface decoded;
    switch (KindOf(bytes)) {
        case Kind::Png:
            decoded.reset(IMG_LoadPNG_RW(file));
            break;
        case Kind::Jpeg:
            decoded.reset(IMG_LoadJPG_RW(file));
            break;
        default:
            decoded.reset(IMG_LoadSizedSVG_RW(file, size.width, size.height));
    }
    SDL_RWclose(file);
    if (decoded && decoded->format->format != SDL_PIXELFORMAT_RGBA32) {
        decoded.reset(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!decoded) return refuse(SDL_GetError());

    Picture picture(decoded->w, decoded->h);
    for (int y = 0; y < decoded->h; y++) {
        std::memcpy(&picture.pixels[size_t(y) * size_t(decoded->w)],
                    static_cast<const char*>(decoded->pixels) + ptrdiff_t(y) * decoded->pitch, size_t(decoded->w) * 4);
    }
    return picture;
}

Pixel Picture::At(int x, int y) const
{
    return x >= 0 && y >= 0 && x < width && y < height ? pixels[size_t(y) * size_t(width) + size_t(x)] : Pixel();
}

void Picture::Set(int x, int y, Pixel pixel)
{
    if (x >= 0 && y >= 0 && x < width && y < height) pixels[size_t(y) * size_t(width) + size_t(x)] = pixel;
}

void Picture::Fill(int x, int y, int width, int height, Pixel pixel)
{
    for (int row = std::max(y, 0); row < std::min(y + height, this->height); row++) {
        for (int column = std::max(x, 0); column < std::min(x + width, this->width); column++) Set(column, row, pixel);
    }
}

Picture Picture::Cut(int x, int y, int width, int height) const
{
    Picture cut(width, height);
    for (int row = 0; row < height; row++) {
        for (int column = 0; column < width; column++) cut.Set(column, row, At(x + column, y + row));
    }
    return cut;
}

Picture Picture::Scaled(int newWidth, int newHeight) const
{
    Picture scaled(newWidth, newHeight);
    Pixel* to = scaled.pixels.data();
    ScaleRows(*this, {0, 0, float(width), float(height)}, newWidth, newHeight, [&](int, const std::vector<Four>& row) {
        auto byte = [](float value) { return uint8_t(std::min(value, 255.0f) + 0.5f); };
        for (const Four& sum : row) {
            Four color = sum[3] > 0 ? sum * (255 / sum[3]) : Four{};
            *to++ = {byte(color[0]), byte(color[1]), byte(color[2]), byte(sum[3] / 255)};
        }
    });
    return scaled;
}

std::string Picture::ToPng() const
{
    return Written([&](SDL_RWops* file) { return IMG_SavePNG_RW(SurfaceOf(*this).get(), file, 0); });
}

std::string Picture::ToJpeg(int quality) const
{
    Picture solid = *this;
    for (Pixel& p : solid.pixels) {
        auto over = [a = p.a](uint8_t c) { return uint8_t((c * a + 255 * (255 - a) + 127) / 255); };
        p = {over(p.r), over(p.g), over(p.b), 255};
    }
    return Written([&](SDL_RWops* file) { return IMG_SaveJPG_RW(SurfaceOf(solid).get(), file, 0, quality); });
}

}  // namespace engine
