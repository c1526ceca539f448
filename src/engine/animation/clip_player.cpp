/*
 * Builds a one-layer graph from the own clip, an empty state and the named clips, so that Animator
 * can play each by name.
 */
#include "engine/animation/clip_player.h"

namespace quintara::engine {

void ClipPlayer::Describe(Description<ClipPlayer>& d) {
    d.Base<Animator>().Fields<&ClipPlayer::clip, &ClipPlayer::playsByItself>();
}

void ClipPlayer::OnFieldsSet() {
    if (LayerCount() > 0) return;
    auto made = std::make_unique<AnimatorGraph>();
    auto& states = made->layers.emplace_back().states;
    states.resize(clips.size() + 2);
    states[0].name = ownClip;
    states[0].clip = clip;
    states[1].name = nothing;
    if (!playsByItself) std::swap(states[0], states[1]);
    auto state = states.begin() + 2;
    for (const auto& [name, named] : clips) {
        state->name = name;
        state++->clip = named;
    }
    SetGraph(made.get());
    // SetGraph gets a raw pointer, and the move keeps the graph at that address.
    ownGraph = std::move(made);
}

}
