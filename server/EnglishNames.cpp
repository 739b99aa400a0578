#include "server/EnglishNames.h"

#include <google/protobuf/message.h>

#include <unordered_map>

#include "engine/assets/Asset.h"
#include "engine/assets/Record.h"
#include "engine/assets/Resources.h"

using google::protobuf::FieldDescriptor;

struct TwoNames {
    std::string name, english, notice, noticeEnglish;
};
RECORD(TwoNames, name, english, notice, noticeEnglish)

const std::string& EnglishNames::Of(const std::string& text)
{
    static const auto all = [] {
        std::unordered_map<std::string, std::string> found;
        for (const char* file : {"server/players", "server/alliances"}) {
            auto asset = engine::Resources::Load<engine::TextAsset>(file);
            if (!asset) continue;
            for (const TwoNames& one : engine::FromJson<std::vector<TwoNames>>(asset->text)) {
                found[one.name] = one.english;
                if (!one.notice.empty()) found[one.notice] = one.noticeEnglish;
            }
        }
        return found;
    }();
    auto english = all.find(text);
    return english == all.end() ? text : english->second;
}

void EnglishNames::Translate(google::protobuf::Message& answer)
{
    const auto& fields = *answer.GetReflection();
    std::vector<const FieldDescriptor*> filled;
    fields.ListFields(answer, &filled);
    for (const FieldDescriptor* field : filled) {
        if (field->type() == FieldDescriptor::TYPE_STRING && !field->is_repeated()) {
            fields.SetString(&answer, field, Of(fields.GetString(answer, field)));
        } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE && !field->is_repeated()) {
            Translate(*fields.MutableMessage(&answer, field));
        } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
            for (int i = 0; i < fields.FieldSize(answer, field); i++) {
                Translate(*fields.MutableRepeatedMessage(&answer, field, i));
            }
        }
    }
}
