#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "app/assets/flow_handle.h"
#include "core/collections/dictionary_tools.h"

namespace quintara::app {

// Knows how many bytes of an asset are still to be downloaded. Use engine::The<AssetDownloads>(). Assets that are not
// listed were installed with the game.
class AssetDownloads {
public:
    std::map<std::string, std::int64_t> missingBytes;  // by runtime key

    // The answer comes in a later frame.
    void GetDownloadSize(const AssetReference& reference, engine::Callback<std::int64_t> answer) const {
        CallLater([answer, size = core::GetOrDefault(missingBytes, reference.RuntimeKey())] { answer(size); });
    }
};

}
