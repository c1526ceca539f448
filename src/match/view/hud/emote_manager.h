/*
 * Declares the component that receives emote signals and plays the emotes at the anchor of their
 * player. It owns the emote instances and keeps them in a map per player until it is destroyed.
 */
#pragma once

#include <map>
#include <memory>

#include "app/assets/async_wrapper.h"
#include "match/players/match_emotes.h"
#include "match/view/arena/emote_player.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::match {

// Shows the emotes of both players above their heroes.
class EmoteManager : public engine::Component {
public:
    static void Describe(engine::Description<EmoteManager>& d);

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDestroyed() override { playerEmotes.clear(); }

private:
    using EmoteInstance = app::AsyncWrapper<EmotePlayer>;
    struct PlayerEmoteVO {
        bool isPlaying = false;
        // Points into the map below, which owns the instance, and is null until the player's first
        // emote. It must not outlive that entry.
        EmoteInstance* player = nullptr;  // the one that was shown last
        std::map<int, std::unique_ptr<EmoteInstance>> emotes;
    };

    void OnPlayerRequestsEmote(int emoteId);
    void OnEmoteReceived(int sender, int matchPlayerId, int emoteId);
    void StartEmoteAnimation(const MatchEmoteVO& emote);

    engine::SceneObject* AnchorOf(const QuintaraPlayer& player) const;
    void PreloadEmotes(const QuintaraPlayer& player);
    std::unique_ptr<EmoteInstance> CreateInstance(const player::EmoteDefinition& emote, const QuintaraPlayer& player);

    engine::Ref<engine::SceneObject> localPlayerAnchor, opponentPlayerAnchor;
    // Optional: without it StartEmoteAnimation requests no sound.
    const ui::AAudioProvider* emoteAudio = nullptr;
    std::map<int, PlayerEmoteVO> playerEmotes;  // by match player id
};

}
