#pragma once
#include <cstdint>
#include <future>
#include <optional>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/assets/Picture.h"

namespace engine {

// A picture that drawings use. Its size is known at once; the pixels are decoded when somebody first wants them, which
// without a window is mostly never.
class Texture : public Asset {
public:
    Texture(std::string name, std::string bytes);  // throws when it is no picture
    Texture(std::string name, Picture picture);

    int Width() const { return size.width; }
    int Height() const { return size.height; }
    const Picture& Pixels() const;
    void DecodeAhead();  // on another thread, for whoever wants the pixels soon

    void SetPicture(Picture picture);
    // Puts a piece where nothing stood yet. What was made from other parts of the texture stays as it is.
    void Add(const Picture& piece, int x, int y);
    uint32_t Revision() const { return revision; }    // grows when the pixels change
    uint32_t Additions() const { return additions; }  // grows when a piece is added

private:
    mutable std::string bytes;  // until they are decoded
    mutable Picture picture;
    mutable std::future<std::optional<Picture>> decoding;
    Picture::Size size;
    uint32_t revision = 1, additions = 0;
};

}  // namespace engine
