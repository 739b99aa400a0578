// Turns what people edit under assets/ into what the game loads. CMake calls it once for each archive whose sources
// have changed.
#include <algorithm>
#include <cstdio>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/core/HashUtil.h"
#include "tools/pack/Fonts.h"
#include "tools/pack/MapPicture.h"
#include "tools/pack/Sheet.h"
#include "tools/pack/SoundArchive.h"
#include "tools/pack/SpriteArchive.h"

using engine::Files;
using pack::Failure;

namespace {

void Write(const std::string& path, std::string_view bytes)
{
    if (!Files::Write(path, bytes)) throw Failure(path + ": cannot be written");
}

// The files of a folder that the game reads. Editors keep copies beside them, such as mail.ui~ and .mail.ui.swp.
std::vector<std::string> Sources(const std::string& folder)
{
    std::vector<std::string> names = Files::List(folder, "*", true);
    std::erase_if(names, [](const std::string& name) {
        const std::string ending = name.substr(std::min(name.find('.'), name.size()));
        return ending != ".ui" && ending != ".json" && ending != ".txt";
    });
    return names;
}

// Packs the text files of a folder. Files saved on Windows lose their byte order mark and line ends.
void PackFolder(const std::string& folder, const std::string& path)
{
    engine::Archive::Entries entries;
    for (const std::string& name : Sources(folder)) {
        auto text = Files::ReadText(folder + "/" + name);
        if (!text) throw Failure(folder + "/" + name + ": cannot be read");
        try {
            if (name.ends_with(".json")) engine::Json::Parse(*text);
        } catch (const engine::JsonError& error) {
            throw Failure(folder + "/" + name + ": " + error.what());
        }
        entries.emplace_back(name, engine::text::Replace(*text, "\r\n", "\n"));
    }
    if (!engine::Archive::Create(path, entries)) throw Failure(path + ": cannot be written");
}

// Packs all texts as one asset, whichever files they come from.
void PackTexts(const std::string& folder, const std::string& path)
{
    std::string all;
    for (const std::string& name : Files::List(folder, "*.txt", true)) {
        auto text = Files::ReadText(folder + "/" + name);
        if (!text) throw Failure(folder + "/" + name + ": cannot be read");
        all += *text + "\n";
    }
    if (!engine::Archive::Create(path, {{"TextDataSet.txt", all}})) throw Failure(path + ": cannot be written");
}

// Packs the maps. Those drawn as text become JSON; those that are JSON already stay as they are.
void PackMaps(const std::string& folder, const std::string& path)
{
    engine::Archive::Entries entries;
    for (const std::string& name : Sources(folder)) {
        auto text = Files::ReadText(folder + "/" + name);
        if (!text) throw Failure(folder + "/" + name + ": cannot be read");
        if (name.ends_with(".txt")) {
            entries.emplace_back(name.substr(0, name.size() - 4) + ".json",
                                 pack::ReadMapPicture(folder + "/" + name, *text));
        } else {
            entries.emplace_back(name, std::move(*text));
        }
    }
    if (!engine::Archive::Create(path, entries)) throw Failure(path + ": cannot be written");
}

struct FontEntry {
    std::string name, file;
    int face = 0;
};
RECORD(FontEntry, name, file, face)

void PackFonts(const std::string& folder)
{
    struct Wanted {
        const char *name, *file, *family, *package;
    };
    constexpr Wanted wanted[] = {{"title", "title.ttf", "LXGW WenKai:bold", "fonts-lxgw-wenkai"},
                                 {"body", "body.ttc", "Noto Sans CJK SC:bold", "fonts-noto-cjk"},
                                 {"spare", "spare.ttf", "DejaVu Sans:bold", "fonts-dejavu-core"}};
    std::vector<FontEntry> list;
    std::string shared;  // the folder in which the system's packages put shared files
    for (const Wanted& font : wanted) {
        pack::FontFile file = pack::FindFont(font.family, font.package);
        auto bytes = Files::Read(file.path);
        if (!bytes) throw Failure(file.path + ": cannot be read");
        Write(folder + "/fonts/" + font.file, *bytes);
        list.push_back({font.name, font.file, file.index});
        shared = file.path.substr(0, file.path.rfind("/fonts/"));
    }
    // Licences that have to be passed on with the game: of its fonts, of the emoji in its sprites, and of the JSON
    // library in the program. This is where Debian's packages put them.
    for (std::string package :
         {"fonts-lxgw-wenkai", "fonts-noto-cjk", "fonts-dejavu-core", "fonts-noto-color-emoji", "nlohmann-json3-dev"}) {
        if (auto licence = Files::Read(shared + "/doc/" + package + "/copyright")) {
            Write(folder + "/licences/" + package + ".txt", *licence);
        } else {
            std::fprintf(stderr, "Before you hand the game on, add the licence of %s\n", package.c_str());
        }
    }
    Write(folder + "/fonts/fonts.json", engine::ToJson(list));
}

// The archives whose assets the program loads by short names. The launcher copies them into the player's folder, where
// updates replace them.
const std::vector<std::string> copied = {"maps", "tables", "textdataset"};

// Writes the lists that say which archive holds which asset: "ShopDataTable|tables" for the archives that came with the
// program, "ShopDataTable|ShopDataTable.json|tables" for those in the player's folder. A folder in an archive is
// listed as one asset.
void WriteNames(const std::string& folder)
{
    std::string program, archives;
    for (const std::string& name : copied) {
        auto archive = engine::Archive::Open(folder + "/" + name + ".zip");
        if (!archive) throw Failure(folder + "/" + name + ".zip: cannot be read");
        std::map<std::string, std::string> keys;
        for (const std::string& entry : archive->Names()) {
            keys.emplace(entry.substr(0, entry.find_first_of("/.")), entry.substr(0, entry.find('/')));
        }
        for (const auto& [key, entry] : keys) {
            program += key + "|" + name + "\n";
            archives += key + "|" + entry + "|" + name + "\n";
        }
    }
    Write(folder + "/resIni.txt", program);
    Write(folder + "/assetBundleIni.txt", archives);
}

// Writes versionInfo.txt, by which the launcher copies archives and updates compare them.
void WriteIndex(const std::string& folder)
{
    std::map<std::string, std::vector<std::string>> needs;
    std::vector<std::string> files = {"assetBundleIni.txt", "manifest.json"};
    for (const std::string& name : copied) {
        needs[name];  // no archive depends on another one
        files.push_back(name + ".zip");
    }
    Write(folder + "/manifest.json", engine::ToJson(needs));

    Write(folder + "/versionInfo.txt", HashUtil::VersionList(folder, files));
}

void Run(const std::vector<std::string>& words)
{
    const std::string& what = words.at(0);
    if (what == "sprites") {
        auto sprites = pack::DrawSprites(words.at(1));
        pack::WriteSprites(sprites, words.at(2));
        if (words.size() == 5 && words[3] == "--sheet") Write(words[4], pack::DrawSheet(sprites).ToPng());
    } else if (what == "sounds") {
        pack::WriteSounds(words.at(1), words.at(2));
    } else if (what == "texts") {
        PackTexts(words.at(1), words.at(2));
    } else if (what == "maps") {
        PackMaps(words.at(1), words.at(2));
    } else if (what == "folder") {
        PackFolder(words.at(1), words.at(2));
    } else if (what == "fonts") {
        PackFonts(words.at(1));
    } else if (what == "index") {
        WriteNames(words.at(1));
        WriteIndex(words.at(1));
    } else {
        throw std::out_of_range(what);
    }
}

}  // namespace

int main(int count, char** words)
{
    engine::Log::SetConsole(false);  // errors are printed once, below
    try {
        Run({words + 1, words + count});
        return 0;
    } catch (const std::out_of_range&) {
        std::fputs(
            "usage: pack sprites FOLDER ARCHIVE [--sheet PICTURE]\n"
            "       pack sounds|texts|maps|folder FOLDER ARCHIVE\n"
            "       pack fonts|index FOLDER\n",
            stderr);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
    }
    return 1;
}
