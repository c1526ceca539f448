#pragma once

#include <string>

#include "app/scenes/game_load_parameters.h"
#include "engine/callback.h"
#include "engine/routine.h"
#include "toolbox/scene/singleton_component.h"

namespace quintara::social {

// Receives the links that start the game or are opened while it runs, and calls the handler for their action.
class UrlManager : public toolbox::SingletonComponent<UrlManager> {
public:
    static void Describe(engine::Description<UrlManager>& d);

    // Calls back once the link that started the game has been handled: at once if there is none, and after a few
    // seconds at the latest if the device does not deliver it.
    void LoadGameStartUrl(engine::Callback<> finishedCallback, const app::GameLoadParameters&);

    void OnOpenUrl(const std::string& url);

protected:
    void OnInstanceCreated() override;

private:
    engine::Routine StopWaitingForLink();
    void FinishLoading();

    engine::Callback<> loadingFinishedCallback;
};

}
