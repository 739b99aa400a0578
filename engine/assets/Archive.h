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

// A zip archive and the assets that were loaded from it. Assets are named by the path of their entry, such as
// "maps/chapter_3", with or without its extension.
class Archive : public AssetShelf {
public:
    // Null, with a log line, when there is no readable archive.
    static std::shared_ptr<Archive> Open(const std::string& path);

    // An archive that is being opened on another thread. Ask Done once a frame, then Take the archive.
    class Opening {
    public:
        bool Done() const;
        std::shared_ptr<Archive> Take();  // waits until the archive is open; null if it cannot be opened
    private:
        friend class Archive;
        std::future<std::shared_ptr<Archive>> result;
    };
    static Opening OpenInBackground(std::string path);

    ~Archive() override;
    void Close();               // also drops all assets that were loaded from it
    void CloseKeepingLoaded();  // assets stay alive as long as a shared_ptr holds them

    const std::string& Path() const { return path; }
    const std::vector<std::string>& Names() const { return names; }
    bool Has(std::string_view name) const;
    std::optional<std::string> Read(std::string_view name) override;

    using Entries = std::vector<std::pair<std::string, std::string>>;  // names and bytes
    static bool Create(const std::string& path, const Entries& entries);
    // Writes all entries into a folder and replaces files of the same name. When the name of an entry leads out of the
    // folder, nothing is written and the result is false.
    static bool Extract(const std::string& path, const std::string& folder);

protected:
    std::string FullName(std::string_view name) override;

private:
    struct Zip;
    Archive(std::string path, std::unique_ptr<Zip> zip);

    std::string path;
    std::unique_ptr<Zip> zip;
    std::vector<std::string> names;
    Dict<std::string, size_t> indexes;  // of the entries in the zip, by whole name and by name without extension
};

// Which archives an archive needs, read from JSON: {"ui": ["common", "fonts"], ...}.
class ArchiveManifest {
public:
    ArchiveManifest() = default;
    explicit ArchiveManifest(std::string_view json);  // throws JsonError

    // The archive's direct and indirect dependencies, each after its own dependencies. Cycles are allowed.
    std::vector<std::string> Needs(const std::string& archive) const;

private:
    Dict<std::string, std::vector<std::string>> needs;
};

}  // namespace engine
