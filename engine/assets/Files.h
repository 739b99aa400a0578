#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Files and the three folders of the program. What fails gives false or nothing and says why in the log; a file that is
// not there is no failure to Read. Only the folders belong to the main thread.
class Files {
public:
    // The player's data; what came with the program, never written; what may be lost at any time.
    static std::string Persistent(std::string_view inside = {});
    static std::string Packaged(std::string_view inside = {});
    static std::string Temporary(std::string_view inside = {});

    // For the running game, in place of the machine's own: tests have a folder in memory. One left empty stays as it
    // is.
    struct Folders {
        std::string persistent, packaged, temporary;
    };
    static const Folders& GetFolders();
    static void SetFolders(Folders folders);

    static std::optional<std::string> Read(const std::string& path);
    static std::optional<std::string> ReadText(const std::string& path);  // without a byte order mark

    // Replaces the file as a whole: whatever happens meanwhile, either the old or the new one stands there. The folders
    // above it are made.
    static bool Write(const std::string& path, std::string_view bytes);
    static bool WriteText(const std::string& path, std::string_view text, bool mark = false);
    static bool Append(const std::string& path, std::string_view bytes);
    // Changes a part and leaves the rest as it is; the file grows where needed.
    static bool WriteAt(const std::string& path, int64_t place, std::string_view bytes);

    // For this program alone, until it ends. False when another one has it.
    static bool Claim(const std::string& path);

    static bool Exists(const std::string& path);
    static int64_t Size(const std::string& path);  // 0 when there is none
    static bool MakeFolder(const std::string& path);
    static bool MakeFolderOf(const std::string& path);  // all that stands above a file
    static bool Move(const std::string& from, const std::string& to);
    static bool Delete(const std::string& path);  // folders with all that is in them; true also when there was nothing

    // The files of a folder by a pattern of * and ?, sorted; `deep` goes into its folders too, "sub/name".
    static std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*",
                                         bool deep = false);

    // Where a file goes that someone outside has named. Nothing when the name is absolute or climbs out with "..".
    static std::optional<std::string> Inside(std::string_view folder, std::string_view name);
};

// A file that takes its place only when it is whole. Until then it stands beside it, and is gone again unless it is
// finished.
class FreshFile {
public:
    explicit FreshFile(const std::string& path);
    ~FreshFile();
    FreshFile(const FreshFile&) = delete;
    bool Write(std::string_view bytes);
    bool Finish();

private:
    const std::string path, fresh;
    int handle;
    bool finished = false;
};

// A folder of its own that is gone with this object, in memory where the machine has room for that.
class ScratchFolder {
public:
    ScratchFolder();
    ~ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    std::string Path(std::string_view inside = {}) const;

private:
    std::string path;
};

}  // namespace engine
