#pragma once

#include "pvp/matchmaking/intro_factories.h"
#include "pvp/matchmaking/matchmaking_intros.h"

namespace quintara::pvp {

// Shows one intro at a time, and forwards the dialog's calls to it. Without an intro, the calls do nothing.
class MatchmakingIntroController : public engine::Component {
public:
    static void Describe(engine::Description<MatchmakingIntroController>& d);

    void SetCancelCallback(engine::Callback<EMatchmakingAbortedReason> callback) { cancelCallback = callback; }
    void SetupIntro(const IMatchmakingIntroFactory* factory);  // null: the intro of ranked matches
    void SetCancelable(bool isCancelable);
    void SetBotMatchAvailable(bool isAvailable);
    void StartMatch(engine::Callback<> onIntroFinished);
    void DisposeIntro();

private:
    MatchmakingIntroDatabase introDatabase;
    engine::Ref<MatchmakingIntro> introInstance;
    engine::Callback<EMatchmakingAbortedReason> cancelCallback;
};

}
