/*
 * Sets up the sound service and keeps its volumes in the game options. AudioConfig::Bind() loads
 * one volume per category into the new service; later the service dispatches SaveAudioConfigSignal
 * when a volume changes, and the command writes them all back. Loading and saving share
 * ForEachOption(), so their keys match.
 */
#include "ui/sound/audio_config.h"

#include <algorithm>

#include "app/services/game_options_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/game_context.h"
#include "engine/log.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {

using core::GlobalContext::GetService;

// Calls `call` with each category and the key of the option that stores its volume.
template<class F> static void ForEachOption(F call) {
    for (const auto& [category, name] : engine::EnumMembers<EAudioCategory>()) {
        // The name of the enum member is part of the key, as in "vol_Effect". Renaming a member
        // makes its saved volume unreachable, and loading then falls back to 1.
        call(static_cast<EAudioCategory>(category), "vol_" + std::string(name));
    }
}

namespace {

class SaveAudioConfigCommand : public core::ICommand<AudioPlayerOptions> {
public:
    void Execute(AudioPlayerOptions options) override {
        ForEachOption([&](EAudioCategory category, const std::string& key) {
            GetService<app::GameOptionsService>()->SetOption(key, options.GetVolume(category));
        });
        engine::Log::Message("[SaveAudioConfigCommand] Audio Config saved!");
    }
};

}

static AudioPlayerOptions LoadOptions() {
    AudioPlayerOptions options;
    ForEachOption([&](EAudioCategory category, const std::string& key) {
        const float volume = GetService<app::GameOptionsService>()->GetOption(key, 1.0f);
        // Stored values may lie outside the range, so they are limited as in
        // AudioPlayerService::SetVolume().
        options.SetVolume(category, std::clamp(volume, 0.0f, 1.0f));
    });
    core::LogManager::GetLogger<AudioConfig>().LogDebug("Audio-Config loaded!");
    return options;
}

void AudioConfig::Bind(core::ContextBinder& binder) {
    const auto player = std::make_shared<AudioPlayerService>();
    binder.BindService(player);
    binder.BindCommand<SaveAudioConfigSignal>(std::make_shared<SaveAudioConfigCommand>());
    // SetOptions() only stores the volumes, whereas SetVolume() would save them again at once.
    player->SetOptions(LoadOptions());
}

}
