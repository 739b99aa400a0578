#include "game/devtools/ScriptStringModule.h"

FIELDS(ScriptStringModule, Component, texts)

void ScriptStringModule::Created()
{
    std::string all;
    for (std::string_view text : {fieldFormat, classModule, eventFormat, eventMoudleStatus, eventTablePrefixName}) {
        all += std::string(text) + "\n\n";
    }
    texts->SetText(all);
}
