#include "engine/assets/Resources.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"

namespace engine {
namespace {

// The files of the packaged folder, where each archive counts as a folder.
class Packaged : public AssetShelf {
public:
    explicit Packaged(std::string folder) : folder(std::move(folder))
    {
        for (const std::string& name : Files::List(this->folder, "*", true)) Add(name, nullptr);
        for (const std::string& name : Files::List(this->folder, "*.zip")) {
            auto archive = Archive::Open(this->folder + "/" + name);
            if (!archive) continue;
            std::string prefix = name.substr(0, name.size() - 4) + "/";
            for (const std::string& entry : archive->Names()) Add(prefix + entry, archive);
        }
    }

    std::string FullName(std::string_view name) override
    {
        auto whole = files.find(name);
        if (whole != files.end()) return whole->first;
        // The first file of that name with any extension.
        std::string start = std::string(name) + ".";
        auto longer = files.lower_bound(start);
        bool found = longer != files.end() && longer->first.starts_with(start) &&
                     longer->first.find_first_of("./", start.size()) == std::string::npos;
        return found ? longer->first : "";
    }

    std::optional<std::string> Read(std::string_view name) override
    {
        auto file = files.find(FullName(name));
        if (file == files.end()) return {};
        const auto& [path, archive] = *file;
        return archive ? archive->Read(path.substr(path.find('/') + 1)) : Files::Read(folder + "/" + path);
    }

    const std::string folder;
    // By path, each with the archive that contains it; null for loose files.
    std::map<std::string, std::shared_ptr<Archive>, std::less<>> files;

private:
    void Add(std::string name, std::shared_ptr<Archive> archive) { files.emplace(std::move(name), std::move(archive)); }
};

Packaged& Current()
{
    // One object for each packaged folder: tests switch between folders, and each folder keeps its loaded assets.
    static std::map<std::string, std::unique_ptr<Packaged>> all;
    auto& packaged = all[Files::Packaged()];
    if (!packaged) packaged = std::make_unique<Packaged>(Files::Packaged());
    return *packaged;
}

}  // namespace

AssetShelf& Resources::Shelf() { return Current(); }

std::vector<std::string> Resources::List(std::string_view folder)
{
    std::vector<std::string> names;
    std::string start = std::string(folder) + "/";
    const auto& files = Current().files;
    for (auto file = files.lower_bound(start); file != files.end() && file->first.starts_with(start); ++file) {
        names.push_back(file->first);
    }
    return names;
}

bool Resources::Exists(std::string_view path) { return !Current().FullName(path).empty(); }

}  // namespace engine
