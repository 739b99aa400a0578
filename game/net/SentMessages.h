#pragma once
#include "game/net/MsgTool.h"

// The changes that the server has not confirmed yet, a small file for each in a folder of the player's own. However the
// program ends, they are still there at its next start.
class SentMessages {
public:
    explicit SentMessages(std::string folder) : folder(std::move(folder)) {}

    bool Save(const MsgData& message) const;  // false when no file holds it
    void Remove(int32_t flow) const;
    void Clear() const;

    // What the server lacks, in the order in which it was sent. What it has applied, up to the given number, is
    // deleted.
    std::vector<MsgData> Load(int32_t applied) const;

    // Messages that an older version could not send, with the numbers they had then.
    std::vector<MsgData> LoadUnsent() const;
    void RemoveUnsent() const;

private:
    std::string folder;
};
