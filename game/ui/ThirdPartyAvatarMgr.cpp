#include "game/ui/ThirdPartyAvatarMgr.h"

#include <cmath>
#include <thread>

#include "engine/assets/Files.h"
#include "engine/assets/Picture.h"
#include "engine/assets/Sprite.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/net/Http.h"
#include "game/core/Debug.h"
#include "game/core/HashUtil.h"

using engine::Files;
using engine::Picture;
using AvatarPtr = std::shared_ptr<const engine::Sprite>;

namespace {

constexpr int side = 128;
constexpr engine::PictureLimits limits{512 << 10, 4 << 20};  // bytes and pixels, because players choose the URLs

struct State {
    std::map<std::string, std::weak_ptr<const engine::Sprite>> shown;
    std::map<std::string, std::vector<ThirdPartyAvatarMgr::Callback>> waiting;  // by the URL that is being downloaded
    std::deque<std::pair<std::string, std::string>> arrived;  // URL and downloaded file; the first is being decoded
};
engine::PerGame<State> S;

std::string FileOf(const std::string& avatarUrl)
{
    return Files::Persistent("LocalAvatar/" + HashUtil::ComputeMD5WithString(avatarUrl) + ".jpg");
}

// Takes one of the original's pixels for each new one, counted from the lower left corner.
Picture ScaleTexture(const Picture& origin)
{
    Picture scaled(side, side);
    for (int y = 0; y < side; y++) {
        int row = origin.Height() - 1 - origin.Height() * y / side;
        for (int x = 0; x < side; x++) scaled.Set(x, side - 1 - y, origin.At(origin.Width() * x / side, row));
    }
    return scaled;
}

// Cuts the picture to a circle with a soft edge.
AvatarPtr MakeAvatar(Picture picture, const std::string& avatarUrl)
{
    constexpr float radius = side / 2.f;
    for (int y = 0; y < side; y++) {
        for (int x = 0; x < side; x++) {
            engine::Pixel pixel = picture.At(x, y);
            float inside = radius - std::hypot(float(x) + 0.5f - radius, float(y) + 0.5f - radius);
            pixel.a = uint8_t(float(pixel.a) * std::clamp(inside, 0.f, 1.f));
            picture.Set(x, y, pixel);
        }
    }
    auto texture = std::make_shared<engine::Texture>(avatarUrl, std::move(picture));
    auto avatar = std::make_shared<const engine::Sprite>(
        engine::Sprite{.name = avatarUrl, .texture = texture, .region = {0, 0, side, side}});
    S().shown[avatarUrl] = avatar;
    return avatar;
}

AvatarPtr FindStored(const std::string& avatarUrl)
{
    if (AvatarPtr avatar = S().shown[avatarUrl].lock()) return avatar;
    std::string path = FileOf(avatarUrl);
    auto bytes = Files::Read(path);
    auto picture = bytes ? Picture::Decode(*bytes, path, limits) : std::nullopt;
    if (!picture || picture->GetSize() != Picture::Size{side, side}) return nullptr;
    return MakeAvatar(std::move(*picture), avatarUrl);
}

void Finish(const std::string& avatarUrl, std::optional<Picture> small, const std::string& fault)
{
    auto callbacks = S().waiting.extract(avatarUrl);
    if (!small) return Debug::LogError("加载头像失败原因：" + fault);
    Files::Write(FileOf(avatarUrl), small->ToJpeg());
    AvatarPtr avatar = MakeAvatar(std::move(*small), avatarUrl);
    for (auto& callback : callbacks.mapped()) callback(avatar);
}

// Decodes and scales in a thread of its own, because even a small file can take seconds to decode. Only one picture is
// worked on at a time.
void MakeNextSmall()
{
    auto work = [next = S().arrived.front(), poster = engine::ActionQueue::Engine().MakePoster()] {
        const auto& [avatarUrl, bytes] = next;
        auto picture = Picture::Decode(bytes, avatarUrl, limits);
        if (picture) picture = ScaleTexture(*picture);
        poster.Post([avatarUrl = avatarUrl, small = std::move(picture)] {
            S().arrived.pop_front();
            if (!S().arrived.empty()) MakeNextSmall();
            Finish(avatarUrl, small, "no picture");
        });
    };
    std::thread(std::move(work)).detach();
}

void Arrived(const std::string& avatarUrl, const engine::HttpAnswer& answer)
{
    if (!answer.Succeeded()) {
        return Finish(avatarUrl, {}, answer.error.empty() ? engine::Format("status {0}", answer.status) : answer.error);
    }
    S().arrived.emplace_back(avatarUrl, answer.bytes);
    if (S().arrived.size() == 1) MakeNextSmall();
}

}  // namespace

void ThirdPartyAvatarMgr::GetThirdPartyAvatar(const std::string& avatarUrl, Callback callback)
{
    if (AvatarPtr avatar = FindStored(avatarUrl)) return callback(avatar);
    std::string address = avatarUrl;
    // Old accounts have URLs with http. Only https is fetched, so that a URL cannot make the game send requests to
    // devices in the player's home network.
    if (address.starts_with("http://")) address.insert(4, "s");
    if (!address.starts_with("https://")) return;
    auto& callbacks = S().waiting[avatarUrl];
    callbacks.push_back(std::move(callback));
    if (callbacks.size() > 1) return;
    engine::HttpRequest request;
    request.address = address;
    request.limit = int64_t(limits.bytes);
    auto call = engine::Http::Send(std::move(request),
                                   [avatarUrl](const engine::HttpAnswer& answer) { Arrived(avatarUrl, answer); });
    if (!call.Started()) Arrived(avatarUrl, call.Answer());
}
