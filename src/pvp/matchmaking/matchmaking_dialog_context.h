#pragma once

#include <memory>

#include "ui/dialogs/dialog_signals.h"

namespace quintara::match {
class GameMode;
}

namespace quintara::pvp {

class DefaultMatchmakingDialog;
class IMatchmakingController;
class IMatchmakingIntroFactory;

// The search of a matchmaking dialog; see open_search.h. The search for a ranked match needs no context.
struct MatchmakingDialogContext : ui::DialogContext<DefaultMatchmakingDialog> {
    MatchmakingDialogContext(std::shared_ptr<const match::GameMode> gameMode,
                             std::shared_ptr<IMatchmakingController> matchmakingController,
                             std::shared_ptr<const IMatchmakingIntroFactory> introFactory = nullptr)
        : gameMode(std::move(gameMode)),
          matchmakingController(std::move(matchmakingController)),
          introFactory(std::move(introFactory)) {}

    std::shared_ptr<const match::GameMode> gameMode;
    const std::shared_ptr<IMatchmakingController> matchmakingController;  // see search_variants.h
    std::shared_ptr<const IMatchmakingIntroFactory> introFactory;         // see intro_factories.h; null: the default
};

}
