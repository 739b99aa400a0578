#include "engine/assets/Archive.h"

#include <zip.h>

#include "engine/assets/Files.h"
#include "engine/assets/Json.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

// Larger entries are refused, because a damaged archive may state any size and would fill the memory. The game's own
// entries are far smaller.
constexpr uint64_t largestEntry = 512 << 20;

bool IsFolder(std::string_view name) { return name.ends_with('/'); }

std::string_view WithoutExtension(std::string_view name)
{
    size_t dot = name.rfind('.');
    return dot == name.npos || name.find('/', dot) != name.npos ? name : name.substr(0, dot);
}

}  // namespace

struct Archive::Zip {
    ~Zip() { zip_discard(handle); }
    zip_t* handle;
};

std::shared_ptr<Archive> Archive::Open(const std::string& path)
{
    int code = 0;
    zip_t* handle = zip_open(path.c_str(), ZIP_RDONLY, &code);
    if (!handle) {
        zip_error_t error;
        zip_error_init_with_code(&error, code);
        Log::Error(Format("Cannot open the archive {0}: {1}", path, zip_error_strerror(&error)));
        zip_error_fini(&error);
        return nullptr;
    }
    return std::shared_ptr<Archive>(new Archive(path, std::unique_ptr<Zip>(new Zip{handle})));
}

Archive::Archive(std::string path, std::unique_ptr<Zip> opened) : path(std::move(path)), zip(std::move(opened))
{
    auto count = zip_get_num_entries(zip->handle, 0);
    for (zip_int64_t i = 0; i < count; i++) {
        const char* name = zip_get_name(zip->handle, zip_uint64_t(i), 0);
        if (!name || IsFolder(name)) continue;
        indexes[name] = size_t(i);
        names.push_back(name);
    }
    // An entry's full name takes precedence over another entry's name without extension.
    for (const std::string& name : names) {
        std::string shortened(WithoutExtension(name));
        if (!indexes.Contains(shortened)) indexes[shortened] = indexes.At(name);
    }
}

Archive::~Archive() = default;

bool Archive::Opening::Done() const
{
    return !result.valid() || result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::shared_ptr<Archive> Archive::Opening::Take() { return result.valid() ? result.get() : nullptr; }

Archive::Opening Archive::OpenInBackground(std::string path)
{
    Opening opening;
    opening.result = std::async(std::launch::async, [path = std::move(path)] { return Open(path); });
    return opening;
}

void Archive::Close()
{
    DropAll();
    CloseKeepingLoaded();
}

void Archive::CloseKeepingLoaded()
{
    ForgetLoaded();
    zip.reset();
    names.clear();
    indexes.Clear();
}

bool Archive::Has(std::string_view name) const { return indexes.Contains(std::string(name)); }

std::string Archive::FullName(std::string_view name)
{
    const size_t* index = indexes.Find(std::string(name));
    return index ? zip_get_name(zip->handle, *index, 0) : "";
}

std::optional<std::string> Archive::Read(std::string_view name)
{
    const size_t* index = indexes.Find(std::string(name));
    if (!index) return {};
    zip_stat_t about;
    zip_stat_index(zip->handle, *index, 0, &about);
    if (about.size <= largestEntry) {
        std::string bytes(about.size, 0);
        zip_file_t* file = zip_fopen_index(zip->handle, *index, 0);
        auto got = file ? zip_fread(file, bytes.data(), bytes.size()) : -1;
        // libzip compares the checksum only when a read finds the end of the entry, so one more read is needed.
        char more;
        bool whole = got == zip_int64_t(bytes.size()) && zip_fread(file, &more, 1) == 0;
        if (file) zip_fclose(file);
        if (whole) return bytes;
    }
    Log::Error(Format("{0}: the entry {1} is damaged", path, name));
    return {};
}

bool Archive::Create(const std::string& path, const Entries& entries)
{
    Files::MakeFolderOf(path);
    int code = 0;
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
    bool good = zip != nullptr;
    for (size_t i = 0; good && i < entries.size(); i++) {
        const auto& [name, bytes] = entries[i];
        zip_source_t* source = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
        auto index = zip_file_add(zip, name.c_str(), source, ZIP_FL_OVERWRITE | ZIP_FL_ENC_UTF_8);
        if (index < 0) zip_source_free(source);
        // Deflating these again would save one percent and make them slow to read.
        if (name.ends_with(".png")) zip_set_file_compression(zip, zip_uint64_t(index), ZIP_CM_STORE, 0);
        // Equal content must give equal archives, so all entries are dated 1 January 1980.
        good = index >= 0 && zip_file_set_dostime(zip, zip_uint64_t(index), 0, 1 << 5 | 1, 0) == 0;
    }
    if (good && zip_close(zip) == 0) return true;
    Log::Error(Format("Cannot write the archive {0}: {1}", path, zip ? zip_strerror(zip) : "no such place"));
    if (zip) zip_discard(zip);
    return false;
}

bool Archive::Extract(const std::string& path, const std::string& folder)
{
    auto archive = Open(path);
    if (!archive) return false;
    for (const std::string& name : archive->Names()) {
        if (Files::Inside(folder, name)) continue;
        Log::Error(Format("{0} is refused: its entry {1} leads out of the folder", path, name));
        return false;
    }
    for (const std::string& name : archive->Names()) {
        auto bytes = archive->Read(name);
        if (!bytes || !Files::Write(*Files::Inside(folder, name), *bytes)) return false;
    }
    return true;
}

ArchiveManifest::ArchiveManifest(std::string_view json) : needs(FromJson<decltype(needs)>(json)) {}

std::vector<std::string> ArchiveManifest::Needs(const std::string& archive) const
{
    std::vector<std::string> found, seen{archive};
    // Depth first: an archive is listed after all those that it needs.
    std::function<void(const std::string&)> visit = [&](const std::string& name) {
        for (const std::string& needed : needs.Get(name)) {
            if (std::find(seen.begin(), seen.end(), needed) != seen.end()) continue;
            seen.push_back(needed);
            visit(needed);
            found.push_back(needed);
        }
    };
    visit(archive);
    return found;
}

}  // namespace engine
