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

struct PictureLimits {
    size_t bytes = 64 << 20;
    int64_t pixels = 64 << 20;
};

// Pixels with straight opacity, rows from the top. Decoding looks at the stated size first, so that a small file from
// outside cannot fill the memory.
class Picture {
public:
    struct Size {
        int width = 0, height = 0;
        bool operator==(const Size&) const = default;
    };
    Picture() = default;
    Picture(int width, int height, Pixel fill = {});

    // PNG, JPEG and SVG. Nothing for all else, for what is broken and for what is too large: the log then says why,
    // with the given name.
    static std::optional<Picture> Decode(std::string_view bytes, std::string_view name = "a picture",
                                         PictureLimits limits = {});
    // An SVG drawn to fit into a size of its own; 0 leaves a side open.
    static std::optional<Picture> DecodeSvg(std::string_view bytes, Size fit, std::string_view name = "a picture");
    // As stated in the first bytes, without decoding.
    static std::optional<Size> SizeOf(std::string_view bytes);

    int Width() const { return width; }
    int Height() const { return height; }
    Size GetSize() const { return {width, height}; }
    const std::vector<Pixel>& Pixels() const { return pixels; }

    Pixel At(int x, int y) const;  // clear outside
    void Set(int x, int y, Pixel pixel);
    void Fill(int x, int y, int width, int height, Pixel pixel);

    Picture Cut(int x, int y, int width, int height) const;  // clear where it reaches outside
    Picture Scaled(int width, int height) const;             // each old pixel counts by the area that it covers

    std::string ToPng() const;
    std::string ToJpeg(int quality = 90) const;  // on white

private:
    static std::optional<Picture> DecodeAt(Size size, std::string_view bytes, std::string_view name,
                                           PictureLimits limits);

    int width = 0, height = 0;
    std::vector<Pixel> pixels;
};

}  // namespace engine
