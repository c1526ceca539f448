/*
 * Turns the events of a token into visual effects and sounds. The base class listens to the token,
 * compares each event with one start event and a list of end events, and runs the delay on a
 * timer, while the derived classes only start and stop their own effect or sound. Views keep
 * references into the config they are made from, so it must outlive them.
 */
#include "match/view/grid/token_event_views.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/effects/visual_effect.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void ATokenEventView::AttachTo(TokenEntryAttachment& newToken) {
    // Ends the listening to an earlier token, so that a view follows only one.
    Detach();
    token = &newToken;
    token->TokenEffect()->OnEventOccured().AddListener(Bind<&ATokenEventView::HandleTokenEvent>(this));
}

void ATokenEventView::Detach() {
    if (!token) return;
    // Needed even for views that play out, since a later start could ask for a token that is
    // already null.
    CancelStart();
    if (!playsOut) Stop();
    token->TokenEffect()->OnEventOccured().RemoveListener(Bind<&ATokenEventView::HandleTokenEvent>(this));
    token = nullptr;
}

void ATokenEventView::HandleTokenEvent(ETokenEvents event) {
    // The start event is checked first, so an event that is also among the end events only starts
    // the view.
    if (event == startEvent) {
        // A repeated start event begins the delay anew: with a delay of 2 and events at 0 and 1,
        // the view starts once, at 3.
        CancelStart();
        if (delay <= 0) return Restart();
        OnDelayed();
        const auto start = [this] {
            if (pendingStart) Restart();
        };
        pendingStart = GetService<app::TimerService>()->AddTimer(engine::Bind(this, start), delay);
    } else if (std::ranges::find(endEvents, event) != endEvents.end()) {
        CancelStart();
        Stop();
    }
}

void ATokenEventView::Restart() {
    // Views that play out may overlap with their own earlier start.
    if (!playsOut) Stop();
    Start();
}

void ATokenEventView::CancelStart() {
    if (pendingStart) GetService<app::TimerService>()->RemoveTimer(std::exchange(pendingStart, {}));
}

namespace {

class TokenEventVisualizer : public ATokenEventView {
public:
    TokenEventVisualizer(const TokenEventVisualizerConfig& config, engine::SceneObject& container)
        : ATokenEventView(config.startEvent, config.endEvents, config.spawnDelay, false),
          config(config),
          container(&container) {}

protected:
    void Start() override {
        VisualEffect& effect = VisualEffect::Make(config.visualEffect);
        PlaceAt(effect, Anchor(), config.attachToAnchor);
        // Only a lasting effect is remembered. A one-shot effect is out of reach of Stop and ends
        // by itself.
        if (!config.oneShot) running = ShownEffect(effect);
        effect.StartEffect(config.oneShot);
    }
    void Stop() override { std::exchange(running, {}).Stop(); }
    // Unlike a looping sound, an earlier effect disappears as soon as the delay begins.
    void OnDelayed() override { Stop(); }

private:
    engine::SceneObject* Anchor() const {
        if (config.anchor == ETokenVisualAnchors::Token) return container.Get();
        // Any anchor other than Token and Owner leads to the creator, whose character may stand on
        // the other side.
        const bool isAtOwner = config.anchor == ETokenVisualAnchors::Owner;
        const QuintaraPlayer* const player = isAtOwner ? Token().Owner() : Token().Creator();
        return &GetService<MatchArenaService>()->GetCharacterProjector(player).GetAnchor(config.heroAnchor);
    }

    const TokenEventVisualizerConfig& config;
    const engine::Ref<engine::SceneObject> container;
    ShownEffect running;
};

class TokenEventAudioPlayer : public ATokenEventView {
public:
    // A sound that doesn't loop plays out, while a loop has to be stopped by an end event, a
    // restart or Detach.
    explicit TokenEventAudioPlayer(const TokenEventAudioConfig& config)
        : ATokenEventView(config.startEvent, config.endEvents, config.playDelay, !config.loop),
          config(config) {}

protected:
    void Start() override {
        sound = GetService<ui::AudioPlayerService>()->PlaySound(config.audioProvider->GetAudioClip(), config.loop);
    }
    void Stop() override {
        // Stop can come before the first Start or twice in a row, so the handle is checked and
        // emptied.
        if (sound) GetService<ui::AudioPlayerService>()->StopSound(std::exchange(sound, {}));
    }

private:
    const TokenEventAudioConfig& config;
    ui::AudioPlayerHandle sound;
};

}

// The views don't react to events until the caller attaches them to a token.
std::vector<std::unique_ptr<ATokenEventView>> MakeTokenEventViews(const TokenEventConfig& config,
                                                                  engine::SceneObject& container) {
    std::vector<std::unique_ptr<ATokenEventView>> views;
    for (const auto& each : config.visuals) views.push_back(std::make_unique<TokenEventVisualizer>(each, container));
    for (const auto& each : config.audio) views.push_back(std::make_unique<TokenEventAudioPlayer>(each));
    return views;
}

}
