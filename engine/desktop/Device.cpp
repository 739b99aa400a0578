#include "engine/desktop/Device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sys/utsname.h>

#include <fstream>

#include "engine/assets/Bytes.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

std::string FirstLine(const std::string& path)
{
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return std::string(text::Trim(line));
}

// "zh_CN.UTF-8" names a language and a country.
void ReadLocale(Device::Facts& facts)
{
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = getenv(name);
        std::string_view locale = value ? value : "";
        if (locale.size() < 2 || locale.starts_with("C.") || locale == "POSIX") continue;
        facts.language = locale.substr(0, locale.find_first_of("_.@"));
        if (size_t at = locale.find('_'); at != locale.npos) facts.country = locale.substr(at + 1, 2);
        return;
    }
}

Device::Facts OfThisMachine()
{
    Device::Facts facts;
    ReadLocale(facts);
    facts.model = FirstLine("/sys/class/dmi/id/product_name");
    utsname system{};
    if (uname(&system) == 0) {
        facts.system = system.sysname;
        facts.systemVersion = system.release;
        if (facts.model.empty()) facts.model = system.machine;
    }
    // The machine's own id must stay private, so the game uses a digest of it.
    std::string machine = FirstLine("/etc/machine-id");
    facts.id = Md5("DragonIsle " + (machine.empty() ? facts.model + facts.systemVersion : machine));
    facts.processors = std::max(1, int(std::thread::hardware_concurrency()));
    return facts;
}

// A link-local address, which a device has long before the others, leads to no server.
bool LeadsToServers(const sockaddr* address)
{
    if (!address || address->sa_family != AF_INET6) return address && address->sa_family == AF_INET;
    return !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr);
}

Device::Reachability NetworkNow()
{
    ifaddrs* addresses = nullptr;
    if (getifaddrs(&addresses) != 0) return Device::Reachability::Local;
    auto found = Device::Reachability::None;
    for (const ifaddrs* one = addresses; one; one = one->ifa_next) {
        const bool isConnected = (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
        if (!isConnected || !LeadsToServers(one->ifa_addr)) continue;
        std::string_view name = one->ifa_name;
        bool carrier = name.starts_with("ww") || name.starts_with("ppp");  // mobile modems
        if (!carrier) found = Device::Reachability::Local;
        if (carrier && found == Device::Reachability::None) found = Device::Reachability::Carrier;
    }
    freeifaddrs(addresses);
    return found;
}

struct State {
    Device::Facts facts = OfThisMachine();
    Device::Services services;
    std::string clipboard;
    std::optional<Rect> typing;
    bool keptAwake = false, quitting = false;
};
PerGame<State> S;

}  // namespace

Device::Facts& Device::Get() { return S().facts; }

Device::Orientation Device::GetOrientation()
{
    return ScreenSize().x >= ScreenSize().y ? Orientation::Landscape : Orientation::Portrait;
}

void Device::RefreshReachability() { Get().reachability = NetworkNow(); }

void Device::KeepAwake(bool on) { S().keptAwake = on; }

bool Device::IsKeptAwake() { return S().keptAwake; }

bool Device::OpenAddress(const std::string& address)
{
    std::string begin = text::Lower(address.substr(0, 8));
    bool web = begin.starts_with("http://") || begin == "https://";
    bool clean = std::all_of(address.begin(), address.end(), [](unsigned char c) { return c > ' ' && c != 127; });
    if (!web || !clean) {
        Log::Warning("This is no web address to open: " + address);
        return false;
    }
    if (S().services.open) S().services.open(address);
    return true;
}

std::string Device::Clipboard() { return S().services.paste ? S().services.paste() : S().clipboard; }

void Device::SetClipboard(const std::string& text)
{
    S().clipboard = text;
    if (S().services.copy) S().services.copy(text);
}

void Device::Notify(const std::string& text)
{
    if (S().services.notify) S().services.notify(text);
}

void Device::SetTyping(std::optional<Rect> place) { S().typing = place; }

std::optional<Rect> Device::Typing() { return S().typing; }

void Device::SetServices(Services services) { S().services = std::move(services); }

void Device::Quit()
{
    if (!std::exchange(S().quitting, true)) Scene::Quit();  // every component gets its Quit call, but only once
}

bool Device::IsQuitting() { return S().quitting; }

}  // namespace engine
