#pragma once

#include <string>
#include <vector>

#include "backend/answers/parse_list.h"
#include "backend/request.h"
#include "engine/text.h"

// Requests for the player's settings, and for cheats of developers.
namespace quintara::backend {

// Returns the name as the backend has stored it. `validate` is for a name that the player has typed; it also shows the
// indicator.
namespace SetUserNameBackendRequest {
engine::Promise<std::string> SendRequest(const std::string& name, bool validate,
                                         EFailureHandler onFailure = EFailureHandler::Default);
}

namespace SetSelectedHeroBackendRequest {
engine::Promise<> SendRequest(const std::string& heroId, bool withIndicator);
}

namespace SelectEmoteRequest {
engine::Promise<> SendRequest(int heroDefinitionId, int emoteId, int slot, bool withIndicator);
}

// `asynchronousTutorialId` is -1 if no asynchronous tutorial was finished.
namespace SetTutorialProgressBackendRequest {
engine::Promise<> SendRequest(int tutorialProgress, int asynchronousTutorialId, bool withIndicator);
}

namespace UpdateAdRewardsBackendRequest {
engine::Promise<> SendRequest(bool withIndicator);
}

// The answer is a BackendUser or a BackendRewardResult, depending on the cheat. The caller applies it.
namespace CheatBackendRequest {
template<class Answer>
engine::Promise<Answer> SendRequest(const std::string& cheat, const std::vector<engine::FormatArgument>& parameters) {
    const auto texts = NetworkParser::ParseList(parameters, [](const auto& parameter) { return parameter.ToString(); });
    return Send(routes.cheat, {cheat, texts}, {true, EFailureHandler::Log}).Then([](const std::string& json) {
        Answer answer;
        engine::FromJson(answer, json);
        return answer;
    });
}
}

}
