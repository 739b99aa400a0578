#pragma once
#include <functional>
#include <memory>
#include <string>

namespace engine {
struct Sprite;
}

// The faces that players bring along from outside accounts. Each is fetched once, made small and round, and kept on the
// device.
class ThirdPartyAvatarMgr {
public:
    using Callback = std::function<void(const std::shared_ptr<const engine::Sprite>& face)>;

    // Calls back at once when the face is known, else when it has come; not at all when there is none to be had.
    static void GetThirdPartyAvatar(const std::string& avatarUrl, Callback callback);
};
