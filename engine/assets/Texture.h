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

// A picture that can be drawn. Its size is known at once; its pixels are decoded when they are first needed, which in a
// game without window is mostly never. When decoded pixels take much memory, those that were not used for a while are
// freed.
class Texture : public Asset {
public:
    Texture(std::string name, std::string bytes);  // throws when it is no picture or too large
    Texture(std::string name, Picture picture);

    int Width() const { return size.width; }
    int Height() const { return size.height; }
    const Picture& Pixels() const;
    // Whether the pixel hides what lies behind it. Known without the pixels once they have been decoded.
    bool IsOpaqueAt(int x, int y) const;
    // Call when the pixels will soon be needed: decodes them on another thread. True when they are ready, so that
    // Pixels does not wait.
    bool DecodeAhead() const;
    // Sets a function that reads the bytes of the file again, so that they need not be kept in memory.
    void ReadAgainBy(std::function<std::optional<std::string>()> read) { readAgain = std::move(read); }
    // Called once a frame for all textures: starts to decode those that wait for it, and frees pixels that were not
    // used for a while.
    static void Tidy();

    void SetPicture(Picture picture);
    // Draws a piece onto a part of the texture that was empty until now. Revision does not grow, so painters keep their
    // copies of the other parts.
    void Add(const Picture& piece, int x, int y);
    const std::vector<Rect>& Additions() const { return additions; }  // the places of the pieces that Add has put in
    uint32_t Revision() const { return revision; }                    // grows when SetPicture replaces all pixels

private:
    static void DecodeWaiting();
    const std::string& Bytes() const;
    void NoteUse() const;

    bool isOfFile = false;      // the pixels are still those of the file
    mutable std::string bytes;  // of the file
    std::function<std::optional<std::string>()> readAgain;
    mutable Picture picture;
    mutable std::vector<bool> opaque;  // for each pixel of the file; empty before the first decoding
    // The decoding thread reads `name` and `bytes`. Assigning or destroying the future waits for that thread.
    mutable std::future<std::optional<Picture>> decoding;
    Picture::Size size;
    uint32_t revision = 1;
    std::vector<Rect> additions;
};

}  // namespace engine
