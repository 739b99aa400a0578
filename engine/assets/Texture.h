#pragma once
#include <cstdint>
#include <functional>
#include <future>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/assets/Picture.h"
#include "engine/core/Math.h"

namespace engine {

// A picture that drawings use. Its size is known at once; the pixels are decoded when somebody wants them, which
// without a window is mostly never, and let go when there are many that nobody has wanted for a while.
class Texture : public Asset {
public:
    Texture(std::string name, std::string bytes);  // throws when it is no picture
    Texture(std::string name, Picture picture);

    int Width() const { return size.width; }
    int Height() const { return size.height; }
    const Picture& Pixels() const;
    bool DecodeAhead() const;  // on another thread, for whoever wants the pixels soon; whether they are there already
    // Gives the bytes of the file again, which then need not be kept.
    void ReadAgainBy(std::function<std::optional<std::string>()> read) { readAgain = std::move(read); }
    // Once a frame, for all textures: begins what is to be decoded ahead, and lets go what nobody uses any more.
    static void Tidy();

    void SetPicture(Picture picture);
    // Puts a piece where nothing stood yet. What was made from other parts of the texture stays as it is.
    void Add(const Picture& piece, int x, int y);
    const std::vector<Rect>& Additions() const { return additions; }  // where each of them lies
    uint32_t Revision() const { return revision; }                    // grows when all pixels change

private:
    static void DecodeWaiting();
    const std::string& Bytes() const;
    void NoteUse() const;

    bool isOfFile = false;      // and not changed since
    mutable std::string bytes;  // of the file
    std::function<std::optional<std::string>()> readAgain;
    mutable Picture picture;
    mutable std::future<std::optional<Picture>> decoding;
    Picture::Size size;
    uint32_t revision = 1;
    std::vector<Rect> additions;
};

}  // namespace engine
