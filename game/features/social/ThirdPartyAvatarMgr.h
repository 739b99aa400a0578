#pragma once
#include <functional>
#include <memory>
#include <string>

namespace engine {
struct Sprite;
}

// Pictures of players from their outside accounts. Each is fetched once, scaled down, cut to a circle and stored on the
// device.
class ThirdPartyAvatarMgr {
public:
    using Callback = std::function<void(const std::shared_ptr<const engine::Sprite>& picture)>;

    // Calls back inside the call when the device has the picture, else when it has been fetched. The callback never
    // runs when the picture cannot be fetched or decoded.
    static void GetThirdPartyAvatar(const std::string& avatarUrl, Callback callback);
};
