#pragma once
#include "game/net/MsgTool.h"

// The reports of NetMgr::CacheSend that the server has not confirmed yet. Each has a small file in the player's own
// folder, so it is still there at the next start, however the program ends.
class SentMessages {
public:
    explicit SentMessages(std::string folder) : folder(std::move(folder)) {}

    void Save(const MsgData& message) const;
    void Remove(int32_t flow) const;
    void Clear() const;

    // The reports that the server lacks, oldest first. Those up to the number `applied` have reached it; their files
    // are deleted.
    std::vector<MsgData> Load(int32_t applied) const;

    // Messages that an older version could not send, with the numbers they had then.
    std::vector<MsgData> LoadUnsent() const;
    void RemoveUnsent() const;

private:
    std::string folder;
};
