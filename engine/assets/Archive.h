#pragma once
#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/core/Dict.h"

namespace engine {

// A zip archive, and what has been loaded from it by the names of its entries, such as "maps/chapter_3", with or
// without their extension.
class Archive : public AssetShelf {
public:
    // Null, with a log line, when there is no readable archive.
    static std::shared_ptr<Archive> Open(const std::string& path);

    // Opens it on another thread; ask once a frame whether it is done.
    class Opening {
    public:
        bool Done() const;
        std::shared_ptr<Archive> Take();  // waits when it is not done; null as above
    private:
        friend class Archive;
        std::future<std::shared_ptr<Archive>> result;
    };
    static Opening OpenInBackground(std::string path);

    ~Archive() override;
    void Close();               // all that was loaded from it is dropped
    void CloseKeepingLoaded();  // that stays with those who hold it

    const std::string& Path() const { return path; }
    const std::vector<std::string>& Names() const { return names; }
    bool Has(std::string_view name) const;
    std::optional<std::string> Read(std::string_view name) override;

    using Entries = std::vector<std::pair<std::string, std::string>>;  // names and bytes
    static bool Create(const std::string& path, const Entries& entries);
    // Writes all entries into a folder, over what stands there. False, and nothing written, when an entry's name leads
    // out of the folder.
    static bool Extract(const std::string& path, const std::string& folder);

protected:
    std::string FullName(std::string_view name) override;

private:
    struct Zip;
    Archive(std::string path, std::unique_ptr<Zip> zip);

    std::string path;
    std::unique_ptr<Zip> zip;
    std::vector<std::string> names;
    Dict<std::string, size_t> places;  // by whole name and by name without extension
};

// Which archives an archive needs: JSON, {"ui": ["common", "fonts"], ...}.
class ArchiveManifest {
public:
    ArchiveManifest() = default;
    explicit ArchiveManifest(std::string_view json);  // throws JsonError

    // All that must be open beside this one, directly or indirectly, what others need first. Circles are no harm.
    std::vector<std::string> Needs(const std::string& archive) const;

private:
    Dict<std::string, std::vector<std::string>> needs;
};

}  // namespace engine
