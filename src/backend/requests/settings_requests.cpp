#include "backend/requests/settings_requests.h"

#include "backend/requests/unsaved_choices.h"
#include "backend/requests/user_updates.h"

namespace quintara::backend {

engine::Promise<std::string> SetUserNameBackendRequest::SendRequest(const std::string& name, bool validate,
                                                                    EFailureHandler onFailure) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return Send(routes.setName, {name, !validate}, {validate, onFailure})
        .Then([handle](const BackendGenericPair<BackendUser, std::string>& answer) {
            BackendResponseHandler::HandleBackendUser(handle, answer.valueOne);
            return answer.valueTwo;
        });
}

engine::Promise<> SetSelectedHeroBackendRequest::SendRequest(const std::string& heroId, bool withIndicator) {
    const player::Hero* const hero = player::LocalUser().heroStorage.GetHero(heroId);
    return UnsavedChoices::Await(UnsavedChoices::activeHero, {hero->Definition().Id()},
                                 Send(routes.setHero, {heroId}, {withIndicator, EFailureHandler::Log}));
}

engine::Promise<> SelectEmoteRequest::SendRequest(int heroDefinitionId, int emoteId, int slot, bool withIndicator) {
    return UnsavedChoices::Await(
        UnsavedChoices::EmotesOf(heroDefinitionId),
        Send(routes.setEmote, {heroDefinitionId, emoteId, slot}, {withIndicator, EFailureHandler::Log}));
}

engine::Promise<> SetTutorialProgressBackendRequest::SendRequest(int tutorialProgress, int asynchronousTutorialId,
                                                                 bool withIndicator) {
    return Send(routes.updateTutorialProgress, {tutorialProgress, asynchronousTutorialId},
                {withIndicator, EFailureHandler::Log});
}

engine::Promise<> UpdateAdRewardsBackendRequest::SendRequest(bool withIndicator) {
    return SendForUser(routes.updateAds, {}, {withIndicator, EFailureHandler::Log});
}

}
