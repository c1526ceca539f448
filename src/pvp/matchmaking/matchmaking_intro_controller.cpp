/*
 * Owns the intro currently on screen: SetupIntro replaces it, the other calls pass through to it,
 * and DisposeIntro takes it down.
 */
#include "pvp/matchmaking/matchmaking_intro_controller.h"

namespace quintara::pvp {

void MatchmakingIntroController::Describe(engine::Description<MatchmakingIntroController>& d) {
    d.Base<Component>().Fields<&MatchmakingIntroController::introDatabase>();
}

void MatchmakingIntroController::SetupIntro(const IMatchmakingIntroFactory* factory) {
    DisposeIntro();
    // Lives only for this call and is used when the caller passes no factory.
    const DefaultMatchmakingIntroFactory defaultFactory(ui::LocalizedText("label_matchmaking_header_default"));
    introInstance = &(factory ? *factory : defaultFactory).Build(introDatabase, Object());
    introInstance->Object().SetActive(true);
    introInstance->Initialize();
    // Reads the member when the player cancels, so a callback set after SetupIntro still takes
    // effect.
    introInstance->SetCancelCallback(
        engine::Bind(this, [this](EMatchmakingAbortedReason why) { cancelCallback(why); }));
}

void MatchmakingIntroController::SetCancelable(bool isCancelable) {
    if (introInstance) introInstance->SetCancelable(isCancelable);
}

void MatchmakingIntroController::SetBotMatchAvailable(bool isAvailable) {
    if (introInstance) introInstance->SetBotMatchAvailable(isAvailable);
}

void MatchmakingIntroController::StartMatch(engine::Callback<> onIntroFinished) {
    if (introInstance) introInstance->StartMatch(std::move(onIntroFinished));
}

void MatchmakingIntroController::DisposeIntro() {
    // Cleared first, so later calls find no intro and a second DisposeIntro does nothing.
    const auto intro = std::exchange(introInstance, nullptr);
    if (!intro) return;
    intro->Dispose();
    engine::Destroy(&intro->Object());
}

}
