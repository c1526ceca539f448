#include "replays/match_replay.h"

#include "core/common/compression.h"

namespace quintara::replays {

// Other players upload replays, so a short text must not inflate to fill the memory.
constexpr std::size_t maxReplayBytes = 8 << 20;

std::string MatchReplay::Serialize(const MatchReplay& replay) {
    return engine::ToBase64(core::CompressionUtility::Compress(engine::ToBytes(replay)));
}

MatchReplay MatchReplay::Deserialize(std::string_view text) {
    return engine::FromBytes<MatchReplay>(
        core::CompressionUtility::Decompress(engine::FromBase64(text), maxReplayBytes));
}

}
