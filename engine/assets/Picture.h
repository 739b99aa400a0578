#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

// The largest file and the largest picture that are decoded.
struct PictureLimits {
    size_t bytes = 64 << 20;
    int64_t pixels = 64 << 20;
};

// A picture in memory. Its colours are not multiplied by the opacity, and its rows begin at the top. Before decoding,
// the size that the file states is compared with the limits, so that a small file from outside cannot fill the memory.
class Picture {
public:
    struct Size {
        int width = 0, height = 0;
        bool operator==(const Size&) const = default;
    };
    Picture() = default;
    Picture(int width, int height, Pixel fill = {});

    // Decodes PNG and JPEG. Returns nullopt for all other files and for those that are damaged or too large; the log
    // then says why, with the given name.
    static std::optional<Picture> Decode(std::string_view bytes, std::string_view name = "a picture",
                                         PictureLimits limits = {});
    // Draws an SVG as large as fits into `fit`, where a side of 0 sets no limit.
    static std::optional<Picture> DecodeSvg(std::string_view bytes, Size fit, std::string_view name = "a picture");
    // The size that a PNG, JPEG or SVG states, without decoding it.
    static std::optional<Size> SizeOf(std::string_view bytes);

    int Width() const { return width; }
    int Height() const { return height; }
    Size GetSize() const { return {width, height}; }
    const std::vector<Pixel>& Pixels() const { return pixels; }

    Pixel At(int x, int y) const;  // transparent outside of the picture
    void Set(int x, int y, Pixel pixel);
    void Fill(int x, int y, int width, int height, Pixel pixel);

    Picture Cut(int x, int y, int width, int height) const;  // transparent where it reaches outside
    Picture Scaled(int width, int height) const;             // each old pixel counts by the area that it covers

    std::string ToPng() const;
    std::string ToJpeg(int quality = 90) const;  // on a white background

private:
    // Refuses an empty size. An SVG is drawn in the given size; a PNG or JPEG has its own.
    static std::optional<Picture> DecodeAt(Size size, std::string_view bytes, std::string_view name,
                                           PictureLimits limits);

    int width = 0, height = 0;
    std::vector<Pixel> pixels;
};

}  // namespace engine
