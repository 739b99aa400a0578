#pragma once
#include <functional>
#include <memory>
#include <string>

namespace engine {
struct Sprite;
}

// Pictures of players from their outside accounts. Each is fetched once, scaled and stored on the device, and cut to a
// circle when it is shown.
class ThirdPartyAvatarMgr {
public:
    using Callback = std::function<void(const std::shared_ptr<const engine::Sprite>& picture)>;

    // If the picture is stored on the device, the callback runs before this returns, otherwise after the download. It
    // never runs if the picture cannot be downloaded or decoded.
    static void GetThirdPartyAvatar(const std::string& avatarUrl, Callback callback);
};
