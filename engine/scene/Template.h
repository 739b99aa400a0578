#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// Panels, rows, map objects and scenes are written as text, one line for each node, indented two spaces deeper than its
// parent:
//     panel MailUI class=MailCtrl
//       img background 0 0 1100 640 sprite=panel_bg
//         btn closeButton 510 290 70 70 sprite=btn_close click=Hide
// docs/templates.md lists the kinds and keys. New nodes are always made from the lines, never from an existing node, so
// their fields point to each other and not into another copy.
class Templates {
public:
    enum class Shown { AsWritten, No };
    // Makes the nodes of a template. Null, with a line in the log, when there is no such template.
    static Node* Make(std::string_view name, Node* parent, Shown shown = Shown::AsWritten);
    // Makes another node from the template line that `from` was made from, such as a list's next row from its first.
    // Null, with a line in the log, when `from` was made by code.
    static Node* Copy(const Node* from, Node* parent, Shown shown = Shown::AsWritten);
    static bool Exists(std::string_view name);

    // Reads the templates of a text. Every line that is not indented begins another one. `source` is named in messages.
    static void Read(std::string_view text, std::string source);
    static void ReadPackaged();  // reads the templates that came with the program; a second call does nothing
    // Reads all .ui files of a folder; later calls read only the files that were saved since. Existing nodes stay as
    // they are. Returns whether any file was read.
    static bool ReadFolder(const std::string& folder);

    // Called for a template that has not been read yet. Returns its text, or nullopt for an unknown name.
    using Provider = std::function<std::optional<std::string>(std::string_view name)>;
    static void SetProvider(Provider provider);

    static std::vector<std::string> Names();
    // The mistakes in a template: fields without a child, names that two children share, unknown keys and actions.
    static std::vector<std::string> Check(std::string_view name);
};

}  // namespace engine
