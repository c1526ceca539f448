/*
 * Takes a match from its parameters to its start as a chain of asynchronous steps, each begun by
 * the callback of the one before. The loading scene is added on top of the current one, shows the
 * intro while the preparations run, and stays while the previous scene is replaced by the match
 * scene. One shared slot owns the running loader, which allows one load at a time. Scene
 * callbacks, the end of the intro and the preparations run inside a guard that turns an exception
 * into a cancellation. Success and cancellation both end by unloading the loading scene and
 * emptying the slot.
 */
#include "pvp/match_loader.h"

#include <functional>

#include "app/assets/asset_loading_service.h"
#include "app/features/feature_service.h"
#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "backend/activity_indicator_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/leftovers.h"
#include "match/engine/match_signals.h"
#include "match/modes/entry_modules.h"
#include "match/modes/game_mode.h"
#include "match/modes/participant_modules.h"
#include "match/records/match_replay.h"
#include "player/match_data.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/matchmaking/match_deck_selection_widget.h"
#include "pvp/matchmaking/match_preparations.h"
#include "replays/replay_modules.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::pvp {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::SceneSystem;
using engine::The;

void MatchLoaderInstance::Describe(engine::Description<MatchLoaderInstance>& d) {
    using D = MatchLoaderInstance;
    // introView isn't listed, because StartIntro creates it at run time.
    d.Base<Component>()
        .Fields<&D::introContainer, &D::canvas, &D::loader, &D::deckSelectionWidget, &D::waitingVisuals>();
}

MatchDeckSelectionWidget& MatchLoaderInstance::DeckSelectionWidget() const { return *deckSelectionWidget; }

void MatchLoaderInstance::StartIntro(IMatchIntroDelegate& delegate, const MatchIntroView& original,
                                     const player::IPlayerProfile* localPlayer,
                                     const player::IPlayerProfile* opponent) {
    // Clears whatever the container already holds, so that just the new intro is shown.
    toolbox::DestroyChildren(*introContainer);
    introView = &engine::Instantiate(original, introContainer.Get());
    // The delegate must be set before the intro plays, because the view reports the end of each
    // phase through it without a null check.
    introView->SetDelegate(&delegate);
    introView->Setup(localPlayer, opponent);
    introView->GetTransform().FillParent();
    // A null camera makes the canvas draw in front of all cameras, which an overlay intro asks
    // for.
    canvas->SetCamera(introView->IsOverlay() ? nullptr : The<engine::Screen>().MainCamera());
    introView->PlayIntro();
}

void MatchLoaderInstance::Load(std::vector<match::LoadingStep> steps,
                               engine::Callback<match::ELoadingResults> finished) {
    loader->SetLoadingSteps(std::move(steps));
    // The callback is set before Load(), so that a result reported at once isn't missed. It
    // replaces the callback of an earlier load.
    loader->OnLoadingFinished = std::move(finished);
    loader->Load();
}

namespace {

// Owns the current loader. An empty pointer means that no match is being loaded.
struct Running {
    std::shared_ptr<MatchLoader> loader;
};

void SetIndicatorVisible(const engine::Living& anchor, bool isVisible) {
    // Without a bound indicator service, loading simply goes on without the indicator.
    if (!core::GlobalContext::Services().HasBinding<backend::ActivityIndicatorService>()) return;
    const auto indicator = GetService<backend::ActivityIndicatorService>();
    isVisible ? indicator->StartIndicator(anchor) : indicator->StopIndicator(anchor);
}

// For modules without which the match can't be loaded. The exception names the missing type, and
// since both callers run inside Try, it cancels the loading.
template<class T> const T& ModuleOf(const match::GameMode& gameMode) {
    if (const T* module = gameMode.GetGameModule<T>()) return *module;
    throw engine::NullReferenceError(engine::SimpleName<T>());
}

// Only logs. For example, a lone player with actor number 2 isn't found as number 1, so the
// warning names number 2 and the player's type; an empty list is logged as an error.
void LogMissingLocalPlayer(const MatchPlayers& players) {
    if (players.empty()) return core::Logger<MatchLoader>().LogError("Index[1] player is NULL");
    const auto& [actorNumber, other] = players.front();
    core::Logger<MatchLoader>().LogWarning("Index[1] player is NULL! Index[{0}] {1}-player exists!", actorNumber,
                                           other->PlayerType());
}

void ReturnToMenu() { GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true}); }

}

bool MatchLoader::IsLoading() {
    const auto& loader = The<Running>().loader;
    // An instance that was never set differs from one that was destroyed. Until the loading scene
    // has loaded there is no life to ask, and the loader counts as loading. Once the scene is
    // gone, it no longer does, even if the slot still holds it.
    const bool hasLostItsScene = loader && loader->instance.GetLife() && !loader->instance;
    return loader && !hasLostItsScene;
}

void MatchLoader::Start(std::shared_ptr<const MatchLoadParameters> parameters, MatchPreparations preparations) {
    // A second request is dropped, not queued, and the running load goes on undisturbed.
    if (IsLoading()) return core::Logger<MatchLoader>().LogWarning("A match is being loaded already!");
    core::Logger<MatchLoader>().LogInfo("Start loading of match '{0}' with {1} players",
                                        parameters->gameMode->MatchType(), parameters->players.size());
    // The loader is stored before its first step, because the steps reach it through this slot,
    // for example in IsLoading.
    The<Running>().loader = std::make_shared<MatchLoader>(parameters, std::move(preparations));
    The<Running>().loader->KeepSeat();
    The<Running>().loader->LoadLoadingScene();
}

// Loading takes longer than the second for which a room keeps the seat of a disconnected player, so this rejoins the
// room if the connection breaks.
void MatchLoader::KeepSeat() {
    // Outside a room, as in an offline match, there is no seat to keep.
    if (!backend::GetRoomClient().IsInRoom()) return;
    // The two observers take turns: a lost connection stops the first and starts the second, and a
    // successful reconnection starts the first again. Once loading has ended, no reconnection is
    // begun.
    connection.OnConnectionLost.AddListener(engine::Bind(this, [this] {
        connection.Stop();
        if (IsLoading()) reconnection.Start();
    }));
    reconnection.OnReconnected.AddListener(engine::Bind<&ConnectionObserver::Start>(&connection));
    connection.Start();
}

// Returns a callback for the step. If the step throws, loading is cancelled, so that the player isn't stuck.
engine::Callback<> MatchLoader::Then(void (MatchLoader::*step)()) {
    return engine::Bind(this, [this, step] { Try([&] { (this->*step)(); }); });
}
// Runs a step and cancels the loading if it throws. Steps that aren't started through Then must
// call this themselves, as OnIntroFinished does.
void MatchLoader::Try(const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& exception) {
        core::Logger<MatchLoader>().LogException("MatchLoader", exception);
        Cancel();
    }
}

void MatchLoader::LoadLoadingScene() {
    SetIndicatorVisible(*this, true);
    GetSignal<app::MatchLoadingStartedSignal>().Dispatch();
    GetSignal<app::BeforeLoadingSceneSignal>().Dispatch();
    core::Logger<MatchLoader>().LogDebug("Loading loading scene");
    auto& scenes = The<SceneSystem>();
    // Remembered for two later uses: to notice that the active scene has changed during loading,
    // and to unload this scene after the versus phase.
    previousActiveScene = &scenes.ActiveScene();
    // Additive, so the previous scene stays loaded behind the intro until OnVersusFinished removes
    // it.
    scenes.Load(app::Scenes::MatchLoader.sceneName, engine::ESceneMode::Additive)
        ->OnCompleted.Add(Then(&MatchLoader::OnLoadingSceneLoaded));
}

void MatchLoader::OnLoadingSceneLoaded() {
    core::Logger<MatchLoader>().LogDebug("Loading scene loaded.");
    // Comes before the early return below, so the indicator is stopped in that case too.
    SetIndicatorVisible(*this, false);
    auto& scenes = The<SceneSystem>();
    if (&scenes.ActiveScene() != previousActiveScene) return UnloadLoadingScene();  // the game has reloaded meanwhile
    scenes.SetActiveScene(*scenes.FindScene(app::Scenes::MatchLoader.sceneName));
    instance = scenes.FindActive<MatchLoaderInstance>();
    // Nothing can be shown or loaded without the instance. The exception reaches Try through Then
    // and cancels the loading.
    if (!instance) throw engine::Error("MatchLoaderInstance not found!");

    const Profiles profiles = ChooseProfiles();
    // A missing local player is only logged here; what follows from it is decided by the intro's
    // Setup, which receives the null.
    if (!profiles.localPlayer) LogMissingLocalPlayer(parameters->players);
    core::Logger<MatchLoader>().LogDebug("Starting {0} intro!", parameters->gameMode->MatchType());
    GetSignal<MatchIntroStartingSignal>().Dispatch(parameters->gameMode);
    const auto& introPrefab = ModuleOf<match::MatchLoaderModule>(*parameters->gameMode).MatchIntroPrefab();
    const auto* const intro = GetService<app::AssetLoadingService>()->LoadAsset<MatchIntroView>(introPrefab);
    if (!intro) throw engine::Error("There is no intro '" + introPrefab + "'");
    instance->StartIntro(*this, *intro, profiles.localPlayer, profiles.opponent);
}

// Picks whom the intro shows, from the most specific source to the most general: a replay module
// of the mode, then a recorded replay, then the players. The pointers belong to the parameters or
// the module, so they mustn't outlive them.
MatchLoader::Profiles MatchLoader::ChooseProfiles() const {
    if (const auto* const replay = parameters->gameMode->GetGameModule<replays::ReplayMatchParticipantCreator>()) {
        return {replay->LocalPlayer(), replay->Opponent()};
    }
    if (parameters->replay) {
        const auto& recorded = parameters->replay->participants;
        if (recorded.empty()) throw engine::Error("Match set. Player[0] is localPlayer but is NULL!");
        // The first participant counts as the local player. With a single recorded participant the
        // opponent is null.
        return {&recorded[0], recorded.size() > 1 ? &recorded[1] : nullptr};
    }
    const auto& players = parameters->players;
    const auto find = [&](auto matches) -> const player::IPlayerProfile* {
        for (const auto& [actorNumber, data] : players) {
            if (matches(actorNumber, *data)) return data.get();
        }
        return nullptr;
    };
    // With fewer than two players the opponent is the bot. For example, {1: A} gives A against the
    // bot, while {2: B} gives a null local player, since number 1 is looked for.
    if (players.size() < 2) {
        return {find([](int number, const auto&) { return number == 1; }), parameters->botConfig.get()};
    }
    // With two or more, the local player is found by identity and not by number. If B is local in
    // {1: A, 2: B}, the result is B against A.
    const Profiles profiles{find(&match::IsLocalPlayer), find(std::not_fn(&match::IsLocalPlayer))};
    if (!profiles.localPlayer) throw engine::Error("Players set. Player[0] is localPlayer but is NULL!");
    return profiles;
}

void MatchLoader::OnIntroFinished() {
    core::Logger<MatchLoader>().LogDebug("Preparation phase started!");
    // This call comes from the intro view and not through Then, so it needs its own guard.
    Try([this] { StartNextPreparation(); });
}

void MatchLoader::StartNextPreparation() {
    // Also true at once if there are no preparations, so the versus phase then follows the intro
    // directly.
    if (nextPreparation == preparations.size()) return OnPreparationsFinished();
    // The index moves on before Execute, so a preparation that calls back immediately already
    // starts the next one. With two preparations the index goes 0, 1, 2, and at 2 the phase ends.
    IMatchPreparation& step = *preparations[nextPreparation++];
    core::Logger<MatchLoader>().LogDebug("Starting preparation '{0}'", engine::SimpleName(typeid(step)));
    step.Execute(*instance, engine::Bind(this, [this](bool hasSucceeded) {
        core::Logger<MatchLoader>().LogDebug("Preparation step finished!");
        hasSucceeded ? Try([this] { StartNextPreparation(); }) : Cancel();
    }));
}

void MatchLoader::OnPreparationsFinished() {
    core::Logger<MatchLoader>().LogDebug("Preparation phase finished!");
    instance->SetWaitingVisualsVisible(false);
    const match::GameMode& gameMode = *parameters->gameMode;
    // Participants are created only now, because the preparations may have changed the players.
    const auto participants = ModuleOf<match::IMatchParticipantCreator>(gameMode).CreateMatchParticipants(
        gameMode, parameters->players, parameters->botConfig);
    // Sent while the match scene isn't loaded yet; SetupMatchSignal follows once it is.
    GetSignal<match::ConfigureMatchSignal>().Dispatch(parameters->gameMode, participants);
    instance->StartVersus();
}

void MatchLoader::OnVersusFinished() {
    core::Logger<MatchLoader>().LogDebug("Versus finished");
    GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    // If the previous scene bears the loading scene's name, it isn't unloaded, and the match scene
    // is loaded straight away.
    if (previousActiveScene->Name() == app::Scenes::MatchLoader.sceneName) return Then(&MatchLoader::LoadMatchScene)();
    // The loading scene stays loaded, so the player sees the intro while the scenes are exchanged.
    The<SceneSystem>().Unload(*previousActiveScene)->OnCompleted.Add(Then(&MatchLoader::LoadMatchScene));
}

void MatchLoader::LoadMatchScene() {
    if (GetModel<app::ISceneModel>()->IsLoadingScene()) return;  // the game reloads, which ends this match
    // Placed here because the assets of the previous scene fall out of use only after it has been
    // unloaded.
    GetService<app::AssetLoadingService>()->UnloadUnusedAssets(true);
    core::Logger<MatchLoader>().LogDebug("Loading match scene.");
    The<SceneSystem>()
        .Load(app::Scenes::Game.sceneName, engine::ESceneMode::Additive)
        ->OnCompleted.Add(Then(&MatchLoader::OnMatchSceneLoaded));
}

void MatchLoader::OnMatchSceneLoaded() {
    auto& scenes = The<SceneSystem>();
    // The match scene becomes active before the setup signal, so that objects created by its
    // listeners go into this scene.
    scenes.SetActiveScene(*scenes.FindScene(app::Scenes::Game.sceneName));
    core::Logger<MatchLoader>().LogInfo("Dispatching SetupMatchSignal!");
    GetSignal<match::SetupMatchSignal>().Dispatch();

    core::Logger<MatchLoader>().LogDebug("Starting match loader");
    match::LoaderConfig config;
    // The game mode decides which loading steps there are; the loader in the loading scene runs
    // them.
    parameters->gameMode->ConfigureLoader(config);
    instance->Load(std::move(config.loadingSteps), engine::Bind<&MatchLoader::OnMatchLoaded>(this));
}

void MatchLoader::OnMatchLoaded(match::ELoadingResults result) {
    core::Logger<MatchLoader>().LogDebug("Match loader finished!");
    if (result == match::ELoadingResults::Finished) return instance->StartOutro();
    if (result == match::ELoadingResults::Failed) Cancel();  // whoever has aborted it takes care of the player
}

void MatchLoader::OnOutroFinished() {
    core::Logger<MatchLoader>().LogDebug("Starting match!");
    // Empties the slot first, so IsLoading is already false for the listeners of StartMatchSignal.
    UnloadLoadingScene();
    GetSignal<match::StartMatchSignal>().Dispatch();
}

// The common end of every failure: leaves the room, announces the abort and shows an error whose
// button leads to the menu.
void MatchLoader::Cancel() {
    core::Logger<MatchLoader>().LogInfo("Unloading MatchLoader since preparation failed!");
    backend::GetRoomClient().Disconnect();
    GetSignal<app::MatchLoadingAbortedSignal>().Dispatch();
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NoMatchServerConnection,
                                               {{ui::DefaultPopUpButtonLabels::Ok, engine::Bind<&ReturnToMenu>()}});
    UnloadLoadingScene();
}

void MatchLoader::UnloadLoadingScene() {
    auto& scenes = The<SceneSystem>();
    if (auto* const own = scenes.FindScene(app::Scenes::MatchLoader.sceneName)) {
        scenes.Unload(*own)->OnCompleted.Add(
            [] { core::Logger<MatchLoader>().LogDebug("MatchLoader scene unloaded. Loading finished!"); });
    }
    // The slot is emptied, but the loader is handed on instead of destroyed, because this runs
    // inside one of its own methods.
    The<engine::Leftovers>().Keep(std::exchange(The<Running>().loader, nullptr));
}

void LoadMatchCommand::Execute(const MatchLoadParameters& parameters) {
    // A copy of its own, since the caller's parameters may be gone before loading ends.
    const auto shared = std::make_shared<MatchLoadParameters>(parameters);
    MatchPreparations preparations;
    if (shared->gameMode->GetGameModule<match::DeckSelectionModule>()) {
        const bool canSelectDeck =
            GetService<app::FeatureService>()->HasStatus(app::EFeatures::MULTI_DECKS, app::EFeatureStatus::UNLOCKED);
        // This pointer refers to the players but shares ownership of the whole parameter object.
        // Changes made by the preparation are therefore seen by the loader, which holds the same
        // object.
        preparations.push_back(std::make_shared<DeckSelectionMatchPreparation>(
            backend::GetRoomClient().IsConnected(), canSelectDeck,
            std::shared_ptr<MatchPlayers>(shared, &shared->players), shared->gameMode));
    }
    MatchLoader::Start(shared, std::move(preparations));
}

}
