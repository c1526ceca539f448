#pragma once

#include <vector>

#include "core/messaging/command.h"
#include "engine/scenes.h"
#include "engine/ui/canvas.h"
#include "match/view/loader.h"
#include "pvp/match/match_observers.h"
#include "pvp/match_intro_views.h"
#include "pvp/match_loader_signals.h"

namespace quintara::pvp {

class MatchDeckSelectionWidget;

using MatchPreparations = std::vector<std::shared_ptr<IMatchPreparation>>;

// The components of the scene "MatchLoader", which is shown until the match begins.
class MatchLoaderInstance : public engine::Component {
public:
    static void Describe(engine::Description<MatchLoaderInstance>& d);

    void StartIntro(IMatchIntroDelegate& delegate, const MatchIntroView& original,
                    const player::IPlayerProfile* localPlayer, const player::IPlayerProfile* opponent);
    void StartVersus() { introView->PlayVersus(); }
    void StartOutro() { introView->PlayOutro(); }
    void Load(std::vector<match::LoadingStep> steps, engine::Callback<match::ELoadingResults> finished);
    void Abort() { loader->Abort(); }
    MatchDeckSelectionWidget& DeckSelectionWidget() const;
    void SetWaitingVisualsVisible(bool isVisible) { waitingVisuals->SetActive(isVisible); }

protected:
    void OnCreated() override { SetWaitingVisualsVisible(false); }

private:
    engine::Ref<engine::SceneObject> introContainer;
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<match::Loader> loader;
    engine::Ref<MatchDeckSelectionWidget> deckSelectionWidget;
    engine::Ref<engine::SceneObject> waitingVisuals;
    engine::Ref<MatchIntroView> introView;
};

// Loads a match from any scene: the intro, the player's preparations, the match scene in place of the previous one, its
// loading steps, and its start. There are no time limits: each step begins when the previous one has ended. The loader
// destroys itself when the match has begun or was cancelled.
class MatchLoader : public IMatchIntroDelegate, public virtual engine::Living {
public:
    // The parameters are shared with the preparations, which may change the players.
    static void Start(std::shared_ptr<const MatchLoadParameters> parameters, MatchPreparations preparations);
    static bool IsLoading();

    MatchLoader(std::shared_ptr<const MatchLoadParameters> parameters, MatchPreparations preparations)
        : parameters(std::move(parameters)),
          preparations(std::move(preparations)) {}

private:
    // The steps, in this order.
    void KeepSeat();
    void LoadLoadingScene();
    void OnLoadingSceneLoaded();
    void OnIntroFinished() override;
    void StartNextPreparation();
    void OnPreparationsFinished();
    void OnVersusFinished() override;
    void LoadMatchScene();
    void OnMatchSceneLoaded();
    void OnMatchLoaded(match::ELoadingResults result);
    void OnOutroFinished() override;

    struct Profiles {
        const player::IPlayerProfile *localPlayer, *opponent;
    };
    Profiles ChooseProfiles() const;
    engine::Callback<> Then(void (MatchLoader::*step)());
    void Try(const std::function<void()>& step);
    void Cancel();
    void UnloadLoadingScene();

    const std::shared_ptr<const MatchLoadParameters> parameters;
    const MatchPreparations preparations;
    std::size_t nextPreparation = 0;
    engine::Scene* previousActiveScene = nullptr;
    engine::Ref<MatchLoaderInstance> instance;
    ConnectionObserver connection;  // watches the connection to the match's room
    ReconnectionObserver reconnection;
};

class LoadMatchCommand : public core::ICommand<const MatchLoadParameters&> {
public:
    void Execute(const MatchLoadParameters& parameters) override;
};

}
