#include "engine/assets/Files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <system_error>

#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

std::string Join(std::string_view folder, std::string_view inside)
{
    std::string path(folder);
    if (!inside.empty()) {
        if (!path.ends_with('/')) path += '/';
        path += inside;
    }
    return path;
}

std::string HomeFolder(const char* variable, const char* otherwise)
{
    const char* set = std::getenv(variable);
    if (set && *set) return Join(set, "dragon-isle");
    const char* home = std::getenv("HOME");
    return Join(home && *home ? home : "/tmp", otherwise) + "/dragon-isle";
}

struct State {
    Files::Folders folders;
    State()
    {
        std::error_code error;
        folders.persistent = HomeFolder("XDG_DATA_HOME", ".local/share");
        folders.temporary = HomeFolder("XDG_CACHE_HOME", ".cache");
        folders.packaged = fs::read_symlink("/proc/self/exe", error).parent_path() / "assets";
    }
};
PerGame<State> S;

bool LogFailure(std::string_view what, const std::string& path, const std::error_code& error)
{
    Log::Error(Format("{0} {1}: {2}", what, path, error.message()));
    return false;
}
std::error_code LastError() { return {errno, std::generic_category()}; }

// Calls write until all bytes are written, because the system may take fewer at a time.
bool WriteAll(int handle, std::string_view bytes)
{
    while (!bytes.empty()) {
        ssize_t written = write(handle, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        bytes.remove_prefix(size_t(written));
    }
    return true;
}

// An open file that closes itself.
class OpenFile {
public:
    OpenFile(const std::string& path, int flags) : handle(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~OpenFile()
    {
        if (handle >= 0) close(handle);
    }
    OpenFile(const OpenFile&) = delete;

    bool Write(std::string_view bytes) { return handle >= 0 && WriteAll(handle, bytes); }

    const int handle;
};

}  // namespace

std::string Files::Persistent(std::string_view inside) { return Join(S().folders.persistent, inside); }
std::string Files::Packaged(std::string_view inside) { return Join(S().folders.packaged, inside); }
std::string Files::Temporary(std::string_view inside) { return Join(S().folders.temporary, inside); }
const Files::Folders& Files::GetFolders() { return S().folders; }

void Files::SetFolders(Folders folders)
{
    if (!folders.persistent.empty()) S().folders.persistent = std::move(folders.persistent);
    if (!folders.packaged.empty()) S().folders.packaged = std::move(folders.packaged);
    if (!folders.temporary.empty()) S().folders.temporary = std::move(folders.temporary);
}

std::optional<std::string> Files::Read(const std::string& path)
{
    OpenFile file(path, O_RDONLY);
    if (file.handle < 0) {
        if (errno != ENOENT && errno != ENOTDIR) LogFailure("Cannot open", path, LastError());
        return {};
    }
    struct stat about{};
    fstat(file.handle, &about);
    // One byte more than the file has, so that the last read, which finds the end, needs no larger buffer.
    std::string bytes(size_t(about.st_size) + 1, 0);
    size_t length = 0;
    while (true) {
        if (length == bytes.size()) bytes.resize(bytes.size() * 2);
        ssize_t got = read(file.handle, bytes.data() + length, bytes.size() - length);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) {
            LogFailure("Cannot read", path, LastError());
            return {};
        }
        if (got == 0) break;
        length += size_t(got);
    }
    bytes.resize(length);
    return bytes;
}

std::optional<std::string> Files::ReadText(const std::string& path)
{
    auto text = Read(path);
    if (text && text->starts_with(byteOrderMark)) text->erase(0, byteOrderMark.size());
    return text;
}

bool Files::Write(const std::string& path, std::string_view bytes)
{
    FreshFile file(path);
    return file.Write(bytes) && file.Finish();
}

bool Files::WriteText(const std::string& path, std::string_view text, bool mark)
{
    return mark ? Write(path, std::string(byteOrderMark).append(text)) : Write(path, text);
}

bool Files::Append(const std::string& path, std::string_view bytes)
{
    if (!MakeFolderOf(path)) return false;
    OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
    return file.Write(bytes) || LogFailure("Cannot add to", path, LastError());
}

bool Files::WriteAt(const std::string& path, int64_t place, std::string_view bytes)
{
    if (!MakeFolderOf(path)) return false;
    OpenFile file(path, O_WRONLY | O_CREAT);
    bool written = file.handle >= 0 && lseek(file.handle, place, SEEK_SET) >= 0 && file.Write(bytes);
    return written || LogFailure("Cannot change", path, LastError());
}

bool Files::Claim(const std::string& path)
{
    MakeFolderOf(path);
    int handle = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (handle < 0) return true;  // the program may start without the lock
    // The file stays open, because closing it would unlock it.
    if (flock(handle, LOCK_EX | LOCK_NB) == 0) return true;
    bool isTaken = errno == EWOULDBLOCK;
    close(handle);
    return !isTaken;
}

bool Files::Exists(const std::string& path)
{
    std::error_code error;
    return fs::status(path, error).type() != fs::file_type::not_found;
}

int64_t Files::Size(const std::string& path)
{
    std::error_code error;
    auto size = fs::file_size(path, error);
    return error ? 0 : int64_t(size);
}

bool Files::MakeFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    return !error || LogFailure("Cannot make the folder", path, error);
}

bool Files::MakeFolderOf(const std::string& path)
{
    auto folder = fs::path(path).parent_path();
    return folder.empty() || MakeFolder(folder);
}

bool Files::Move(const std::string& from, const std::string& to)
{
    if (!MakeFolderOf(to)) return false;
    std::error_code error;
    fs::rename(from, to, error);
    return !error || LogFailure("Cannot move", from, error);
}

bool Files::Delete(const std::string& path)
{
    std::error_code error;
    fs::remove_all(path, error);
    return !error || LogFailure("Cannot delete", path, error);
}

std::vector<std::string> Files::List(const std::string& folder, const std::string& pattern, bool deep)
{
    std::vector<std::string> names;
    std::error_code error;
    auto consider = [&](const fs::directory_entry& entry) {
        std::error_code unreadable;
        if (!entry.is_regular_file(unreadable)) return;
        if (fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) != 0) return;
        names.push_back(entry.path().lexically_relative(folder).generic_string());
    };
    if (deep) {
        auto at = fs::recursive_directory_iterator(folder, fs::directory_options::skip_permission_denied, error);
        for (; !error && at != fs::recursive_directory_iterator(); at.increment(error)) consider(*at);
    } else {
        auto at = fs::directory_iterator(folder, error);
        for (; !error && at != fs::directory_iterator(); at.increment(error)) consider(*at);
    }
    std::sort(names.begin(), names.end());
    return names;
}

std::optional<std::string> Files::Inside(std::string_view folder, std::string_view name)
{
    if (name.empty() || name.find('\0') != name.npos) return {};
    if (name[0] == '/' || name[0] == '\\') return {};
    for (size_t from = 0; from <= name.size();) {
        size_t end = std::min(name.find_first_of("/\\", from), name.size());
        if (name.substr(from, end - from) == "..") return {};
        from = end + 1;
    }
    return Join(folder, name);
}

FreshFile::FreshFile(const std::string& path) : path(path), fresh(path + ".new"), handle(-1)
{
    if (!Files::MakeFolderOf(path)) return;
    handle = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (handle < 0) LogFailure("Cannot write", path, LastError());
}

FreshFile::~FreshFile()
{
    if (handle < 0) return;
    close(handle);
    if (!finished) unlink(fresh.c_str());
}

bool FreshFile::Write(std::string_view bytes)
{
    return handle >= 0 && (WriteAll(handle, bytes) || LogFailure("Cannot write", path, LastError()));
}

bool FreshFile::Finish()
{
    if (handle < 0) return false;
    finished = fsync(handle) == 0 && rename(fresh.c_str(), path.c_str()) == 0;
    return finished || LogFailure("Cannot replace", path, LastError());
}

ScratchFolder::ScratchFolder()
{
    // A container often has only 64 MB in /dev/shm, and the game's files take 40 MB in each of many tests at once.
    std::error_code error;
    const bool fits = access("/dev/shm", W_OK) == 0 && fs::space("/dev/shm", error).available >= 1'000'000'000;
    std::string pattern = fits ? "/dev/shm" : fs::temp_directory_path(error).string();
    pattern += "/dragon-isle-XXXXXX";
    if (!mkdtemp(pattern.data())) throw std::system_error(LastError(), "Cannot make " + pattern);
    path = pattern;
}

ScratchFolder::~ScratchFolder() { Files::Delete(path); }
std::string ScratchFolder::Path(std::string_view inside) const { return Join(path, inside); }

}  // namespace engine
