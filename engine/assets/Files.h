#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Reads and writes files, and knows the program's three folders. A function that fails returns false or nullopt and
// logs the reason; Read does not log a file that is missing. Any thread may use the functions that take a path. The
// three folders belong to the main thread.
class Files {
public:
    // The path of one of the three folders, or of a file in it.
    static std::string Persistent(std::string_view inside = {});  // the player's data
    static std::string Packaged(std::string_view inside = {});    // what came with the program; never written
    static std::string Temporary(std::string_view inside = {});   // files that may be deleted at any time

    struct Folders {
        std::string persistent, packaged, temporary;
    };
    static const Folders& GetFolders();
    // Replaces the folders for the running game; tests use folders in memory. An empty path leaves that folder as it
    // is.
    static void SetFolders(Folders folders);

    static std::optional<std::string> Read(const std::string& path);
    static std::optional<std::string> ReadText(const std::string& path);  // without a byte order mark

    // Replaces the file as a whole: whatever happens meanwhile, either the old or the new content is there. Missing
    // folders are made.
    static bool Write(const std::string& path, std::string_view bytes);
    // `mark`: begins the file with a byte order mark.
    static bool WriteText(const std::string& path, std::string_view text, bool mark = false);
    static bool Append(const std::string& path, std::string_view bytes);
    // Changes a part and leaves the rest as it is; the file grows where needed.
    static bool WriteAt(const std::string& path, int64_t place, std::string_view bytes);

    // Locks the file until this program ends. False when it is locked already, usually by another program.
    static bool Claim(const std::string& path);

    // Also true when the drive cannot tell, so that nobody replaces a file that is only out of reach.
    static bool Exists(const std::string& path);
    static int64_t Size(const std::string& path);  // 0 when there is no such file
    static bool MakeFolder(const std::string& path);
    static bool MakeFolderOf(const std::string& path);  // creates all folders that the path needs
    static bool Move(const std::string& from, const std::string& to);
    static bool Delete(const std::string& path);  // a folder with all its content; true also when nothing was there

    // The files of a folder whose names match a pattern with * and ?, sorted. `deep` adds the files of its subfolders,
    // as "sub/name".
    static std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*",
                                         bool deep = false);

    // The path of a file in a folder, for names that come from outside, such as those in an archive. Returns nullopt if
    // the name is absolute or leaves the folder with "..".
    static std::optional<std::string> Inside(std::string_view folder, std::string_view name);
};

// Replaces a file only when the new one is complete. Until Finish, the new one is written beside the old one; without
// Finish, it is deleted again.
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

// A new empty folder that is deleted with this object. It lies in memory if that has room.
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
