/*
 * Plays the states of an animator graph, layer by layer, and writes their curves into properties.
 * Set and Play only leave requests and wake the animator; Run then lets RunLayer change states,
 * fire events and pass time, and Show writes the result. Hooks called on the way may restart or
 * advance the same animator, so Run, Restart and Play raise the counter `run`, and a loop that
 * finds another number than its own gives up. The values from before the animation are kept in
 * `originals` until no track needs them. Animators::Update runs the awake ones and drops those
 * that rest.
 */
#include "engine/animation/animator.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "engine/log.h"
#include "engine/scene_object.h"

namespace quintara::engine {

namespace {

constexpr float almostNoTime = 1e-6f;
// Ends a long step through states that lead in a circle. RunLayer also recognizes a long step by
// this number.
constexpr int manyChanges = 1000;

}

void Animator::Describe(Description<Animator>& d) {
    using D = Animator;
    d.Base<Component>().Fields<&D::graph, &D::clips, &D::speed, &D::originals>();
}

void Animator::SetGraph(const AnimatorGraph* value) {
    graph = value;
    // Values that were set since the last run survive if the new graph has a parameter of the same
    // name.
    Restart(true);
    Wake();
}

void Animator::OnFieldsSet() {
    if (layers.empty()) SetGraph(graph);  // keeps the running states when an animation changes a field such as `speed`
}

void Animator::OnEnabled() {
    hasStarted = true;
    Wake();
}

void Animator::OnDisabled() {
    hasStarted = false;
    // Ends a run that is under way, in case one of its own reports has disabled the animator.
    ++run;
    // If only the component was disabled, the states are kept and go on from there when it is
    // enabled again.
    if (!Object().IsActiveInHierarchy()) Restart(true);
}

void Animator::Rebind() {
    Restart(false);
    Wake();
}

void Animator::Restart(bool keepsNewParameters) {
    // Stands in for the state of a layer that has none, so that the state pointer of a layer is
    // not null.
    static const AnimatorState none;
    ++run;
    const auto before = std::exchange(parameters, {});
    layers.clear();
    if (graph) {
        for (const auto& [name, start] : graph->parameters) {
            const auto old = before.find(name);
            const bool stays = keepsNewParameters && old != before.end() && old->second.isNew;
            parameters[name] = stays ? old->second : Parameter{start.value, start.isTrigger};
        }
        for (const auto& layer : graph->layers) {
            layers.emplace_back().state = layer.states.empty() ? &none : &layer.states.front();
        }
    }
    // The new layers have no tracks yet, so this restores every stored original.
    GiveBack();
}

void Animator::Wake() {
    // Noted even while the animator is disabled; OnEnabled calls this again. The flag `isAwake`
    // keeps it from being listed twice.
    isTouched = true;
    if (isAwake || !IsActiveAndEnabled()) return;
    isAwake = true;
    The<Animators>().awake.push_back(this);
}

void Animator::Set(std::string_view parameter, double value) {
    if (!graph) return;
    const auto found = parameters.find(parameter);
    if (found == parameters.end()) {
        Log::Warning("The animator of '{0}' has no parameter '{1}'", Object().name, parameter);
        return;
    }
    // Only a changed value can open a transition that was closed before, so the same value again
    // causes no new search.
    if (found->second.value != value) {
        for (Layer& layer : layers) layer.mayLeave = true;
    }
    found->second.value = value;
    found->second.isNew = true;
    Wake();
}

double Animator::Get(std::string_view parameter) const {
    const auto found = parameters.find(parameter);
    return found == parameters.end() ? 0 : found->second.value;
}

void Animator::Play(std::string_view state, int layer, float normalizedTime) {
    if (graph && !FindState(StateHash(state), layer)) {
        // Warns here because the other overload knows only the hash. Without a graph, that one
        // returns silently.
        Log::Warning("The animator of '{0}' has no state '{1}' in layer {2}", Object().name, state, layer);
    } else {
        Play(StateHash(state), layer, normalizedTime);
    }
}

void Animator::Play(int stateHash, int layer, float normalizedTime) {
    if (!graph) return;
    const AnimatorState* const state = FindState(stateHash, layer);
    if (!state) {
        Log::Warning("The animator of '{0}' has no state {1} in layer {2}", Object().name, stateHash, layer);
        return;
    }
    // The state is not entered here but in the next run. A run that is under way ends, and a later
    // call for the same layer replaces this one.
    ++run;
    layers[layer].played = state;
    layers[layer].playedTime = normalizedTime;
    Wake();
}

const AnimatorState* Animator::FindState(int stateHash, int layer) const {
    return layer >= 0 && layer < LayerCount() ? graph->layers[layer].Find(stateHash) : nullptr;
}

const AnimatorState* Animator::CurrentState(int layer) const {
    return layer >= 0 && layer < LayerCount() ? layers[layer].state : nullptr;
}

int Animator::CurrentStateHash(int layer) const {
    const AnimatorState* const state = CurrentState(layer);
    return state ? StateHash(state->name) : 0;
}

float Animator::CurrentStateLength(int layer) const {
    const AnimationClip* const clip = CurrentClip(layer);
    if (!clip) return 0;
    const double rate = SpeedOf(*CurrentState(layer));
    // A clip of 2 seconds at rate 4 lasts 0.5 seconds. At a rate of zero or less, the plain length
    // is returned.
    return static_cast<float>(rate > 0 ? clip->Length() / rate : clip->Length());
}

const AnimationClip* Animator::CurrentClip(int layer) const {
    const AnimatorState* const state = CurrentState(layer);
    return state ? ClipOf(*state) : nullptr;
}

bool Animator::IsInTransition(int layer) const {
    return layer >= 0 && layer < LayerCount() && layers[layer].fadeLeft > 0;
}

const AnimationClip* Animator::ClipOf(const AnimatorState& state) const {
    // Replacements go by the name of the clip in the graph, so one entry serves all states that
    // use it.
    const auto replaced = clips.find(state.ClipName());
    return replaced == clips.end() ? state.clip : replaced->second;
}

const AnimationClip* Animator::FindClip(std::string_view name) const {
    if (!graph) return nullptr;
    for (const AnimatorLayer& layer : graph->layers) {
        // The search uses the name from the graph, but the result is the replacement if there is
        // one.
        const auto found = std::ranges::find(layer.states, name, &AnimatorState::ClipName);
        if (found != layer.states.end()) return ClipOf(*found);
    }
    return nullptr;
}

void Animator::ReplaceClip(const std::string& name, const AnimationClip* clip) {
    clips[name] = clip;
    for (Layer& layer : layers) {
        // States that are not entered yet need nothing, since Enter asks for the current clip
        // anyway.
        if (!layer.isEntered || ClipOf(*layer.state) == layer.clip) continue;
        // Keeps the relative position: 0.5 seconds into a clip of 2 is a quarter, so a clip of 4
        // goes on at 1.
        LoadClip(layer, layer.length > 0 ? layer.time / layer.length : 0);
    }
    Wake();
}

void Animator::SetSpeed(float value) {
    speed = value;
    Wake();
}

double Animator::SpeedOf(const AnimatorState& state) const {
    return speed * state.speed * (state.speedParameter.empty() ? 1 : Get(state.speedParameter));
}

void Animator::Advance(float seconds) {
    // An endless step runs to the end of the clip and takes at most one transition. A step of
    // almost no time still enters states, fires due events and may take one transition.
    if (seconds >= FLT_MAX)
        Run(HUGE_VAL, 1);
    else if (seconds >= almostNoTime)
        Run(seconds, manyChanges);
    else
        Run(0, 1);
}

void Animator::Run(double seconds, int changes) {
    if (!IsActiveAndEnabled() || IsLeaving() || Object().IsLeaving()) return;
    const int own = ++run;
    // Cleared at the start, so that a Set from a report during this run marks the animator again
    // and keeps it awake. From here on, the earlier values no longer count as new for a restart.
    if (std::exchange(isTouched, false)) {
        for (auto& [name, parameter] : parameters) parameter.isNew = false;
    }
    for (std::size_t i = 0; i < layers.size() && own == run; ++i) RunLayer(i, seconds, changes);
    Show();
}

// A report can change this animator in any way. If it starts a new run, this one ends.
void Animator::RunLayer(std::size_t index, double seconds, int changes) {
    const int own = run;
    const bool isLong = changes == manyChanges;
    // Each pass does one thing, the most urgent first: a requested state, entering, a due event, a
    // transition, and only then time. It ends when no time is left or nothing moves.
    while (own == run && !IsLeaving() && !Object().IsLeaving()) {
        Layer& layer = layers[index];
        if (layer.played) {
            --changes;
            // The request is cleared before the change, because a hook that is told of it may call
            // Play again.
            Change(index, *std::exchange(layer.played, nullptr), layer.playedTime, 0);
        } else if (!layer.isEntered) {
            Enter(index);
        } else if (const ClipEvent* const event = NextEvent(layer); event && event->time <= layer.time) {
            // Counted before the event fires, so that a run started by the event does not fire it
            // again.
            ++layer.nextEvent;
            if (firesEvents) Report([this, event] { Fire(*event); });
            Deliver();
        } else if (const AnimatorTransition* const way = changes > 0 ? FindWay(index) : nullptr) {
            if (--changes == 0 && isLong) Log::Warning("The states of '{0}' lead in a circle", Object().name);
            // Endless time was meant to finish the old state only. The next one is entered, but
            // stands at its start.
            if (std::isinf(seconds)) seconds = 0;
            // A transition uses up its triggers, before any hook runs. FindWay has made sure that
            // each parameter exists.
            for (const auto& test : way->when.tests) {
                auto& parameter = parameters.find(test.parameter)->second;
                if (parameter.isTrigger) parameter.value = 0;
            }
            Change(index, *FindState(StateHash(way->to), static_cast<int>(index)), 0, way->fade);
        } else {
            // The clip has ended, but this call may take no further transition.
            const bool endsHere = layer.time >= layer.length && (changes == 0 || std::isinf(seconds));
            if (seconds <= 0 || endsHere || !IsMoving(layer)) return;
            seconds = Pass(layer, seconds);
        }
    }
}

void Animator::Change(std::size_t index, const AnimatorState& state, float startTime, float fade) {
    Layer& layer = layers[index];
    // A state that was replaced before it was entered is not reported as left, since it was not
    // reported as entered either.
    const AnimatorState* const left = layer.isEntered ? layer.state : nullptr;
    layer.state = &state;
    layer.isEntered = false;
    layer.startTime = std::clamp(startTime, 0.0f, 1.0f);
    layer.fade = fade;
    // The hooks come last, when the layer is already set for the new state. A run that they start
    // can enter it.
    if (left) ReportState(index, *left, &StateBehaviour::OnStateLeft);
}

void Animator::Enter(std::size_t index) {
    Layer& layer = layers[index];
    // Reads the present values of the properties as the start of the fade, so a transition in the
    // middle of another fade sets out from what is shown.
    LoadClip(layer, layer.startTime);
    layer.fadeLeft = layer.fade;
    layer.mayLeave = true;
    layer.isEntered = true;
    ReportState(index, *layer.state, &StateBehaviour::OnStateEntered);
}

void Animator::LoadClip(Layer& layer, double startTime) {
    layer.clip = ClipOf(*layer.state);
    layer.length = layer.clip ? layer.clip->Length() : 0;
    layer.time = startTime * layer.length;
    // Events before the start are skipped, but one exactly at it still fires. Starting halfway
    // into a clip of 2 seconds skips an event at 0.4 and fires one at 1.
    layer.nextEvent = 0;
    while (NextEvent(layer) && NextEvent(layer)->time < layer.time) ++layer.nextEvent;

    const auto before = std::exchange(layer.tracks, {});
    if (layer.clip) {
        for (const auto& [path, curve] : layer.clip->curves) {
            const AnimatedProperty property(Object(), path);
            if (!property.Exists()) {
                Log::Warning("'{0}' has no '{1}' to animate", Object().name, path);
                continue;
            }
            // Keeps the value that was stored first. A later state would otherwise store a value
            // that is already animated.
            originals.try_emplace(path, property.Get());
            // The track points to the path and the curve within the clip, so the clip has to
            // outlive it.
            layer.tracks.push_back({&path, property, &curve, property.Get()});
        }
    }
    for (const Track& track : before) {
        // What only the old clip moved gets a track without a curve, which fades back to the
        // original. Without a fade there is no such track, and GiveBack restores the value at
        // once.
        if (layer.fade > 0 && track.property.Exists() && !IsMovedBy(layer, *track.path)) {
            layer.tracks.push_back({track.path, track.property, nullptr, track.property.Get()});
        }
    }
    hasFreeOriginals = true;
}

const ClipEvent* Animator::NextEvent(const Layer& layer) {
    return layer.clip && layer.nextEvent < layer.clip->events.size() ? &layer.clip->events[layer.nextEvent] : nullptr;
}

bool Animator::IsMoving(const Layer& layer) const {
    // A clip at its end counts as playing only if it loops. A fade goes on even when the speed is
    // zero.
    const bool isPlaying = layer.length > 0 && (layer.time < layer.length || layer.clip->loops);
    return layer.fadeLeft > 0 || (isPlaying && SpeedOf(*layer.state) > 0);
}

// Advances the layer up to its next event or the end of its clip, and returns the time that is left.
double Animator::Pass(Layer& layer, double seconds) {
    const double rate = SpeedOf(*layer.state);
    double used = seconds;
    if (layer.time >= layer.length && layer.length > 0 && layer.clip->loops && rate > 0) {
        layer.time = 0;
        layer.nextEvent = 0;
        // A long step is reduced to less than one loop: if no transition was open in the first one, none will be in the
        // next.
        seconds = used = std::fmod(seconds * rate, layer.length) / rate;
    }
    if (layer.time < layer.length && rate > 0) {
        const ClipEvent* const event = NextEvent(layer);
        const double stop = event ? event->time : layer.length;
        // At 0.5 with an event at 1 and rate 2, a step of 1 second uses 0.25, sets the time to 1
        // and returns 0.75.
        used = std::min(seconds, (stop - layer.time) / rate);
        // When the stop is reached, its exact value is taken, so that rounding cannot leave the
        // time just short of the event.
        layer.time = used < seconds ? stop : std::min(layer.time + seconds * rate, stop);
        // Transitions that wait for the end may be open now.
        layer.mayLeave |= layer.time >= layer.length;
    }
    // Fades run in real seconds, whatever the speed of the state.
    layer.fadeLeft = std::max(layer.fadeLeft - used, 0.0);
    hasFreeOriginals |= layer.fadeLeft == 0;
    return seconds - used;
}

bool Animator::Holds(const ParameterTests::Test& test) const {
    const auto found = parameters.find(test.parameter);
    return found != parameters.end() && test.holds(found->second.value, test.limit);
}

const AnimatorTransition* Animator::FindWay(std::size_t index) {
    Layer& layer = layers[index];
    if (!layer.mayLeave) return nullptr;
    const auto& data = graph->layers[index];
    // May only be asked after isOpen has held, which proves that the parameters exist.
    const auto isTrigger = [&](const auto& test) { return parameters.find(test.parameter)->second.isTrigger; };
    const auto isOpen = [&](const AnimatorTransition& way) {
        return (!way.WaitsForEnd() || layer.time >= layer.length) &&
               std::ranges::all_of(way.when.tests, [&](const auto& test) { return Holds(test); }) &&
               data.Find(StateHash(way.to));
    };
    // Transitions from any state go before those of the current one, and within a list the first
    // open one wins.
    for (const auto& way : data.anyState) {
        // A state may start again only by a trigger, which is used up. Another condition would
        // still hold afterwards and restart it over and over.
        const bool startsAgain = way.to == layer.state->name;
        if (isOpen(way) && (!startsAgain || std::ranges::any_of(way.when.tests, isTrigger))) return &way;
    }
    for (const auto& way : layer.state->transitions) {
        if (isOpen(way)) return &way;
    }
    // Spares the search until a parameter changes, the clip reaches its end or a state is entered.
    layer.mayLeave = false;
    return nullptr;
}

void Animator::ReportState(std::size_t index, const AnimatorState& state, StateHook hook) {
    // The behaviours of the graph hear of it before those of the state.
    for (const auto* behaviours : {&graph->behaviours, &state.behaviours}) {
        for (const auto& behaviour : *behaviours) {
            Report([this, index, &state, &behaviour, hook] {
                ((*behaviour).*hook)(*this, state, static_cast<int>(index));
            });
        }
    }
    Deliver();
}

void Animator::Fire(const ClipEvent& event) {
    if (!Object().Call(event.call, event.Argument())) {
        Log::Warning("A clip calls '{0}', which no component of '{1}' has", event.call, Object().name);
    }
}

void Animator::Report(Callback<> call) { reports.push_back(std::move(call)); }

// A report may advance the animator, which calls this again. The inner call delivers the waiting reports first.
void Animator::Deliver() {
    while (!reports.empty()) {
        const Callback<> report = std::move(reports.front());
        // Removed before the call, because an inner Deliver would otherwise make the same report
        // again. A report that throws is logged, and the rest still follow.
        reports.erase(reports.begin());
        try {
            report();
        } catch (const std::exception& exception) {
            Log::Exception(exception, "Animator " + Object().name);
        }
    }
}

void Animator::Show() {
    // Originals go back first, so that they cannot overwrite what the tracks set below.
    if (hasFreeOriginals) GiveBack();
    const int own = run;
    // Where two layers move the same property, the later one is written last and wins.
    for (std::size_t l = 0; l < layers.size(); ++l) {
        for (std::size_t t = 0; t < layers[l].tracks.size(); ++t) {
            const Layer& layer = layers[l];
            const Track& track = layer.tracks[t];
            AnimatedProperty::Parts value;
            if (track.curve)
                value.fill(track.curve->Evaluate(static_cast<float>(layer.time)));
            else
                value = originals[*track.path];
            // With 0.1 left of a fade of 0.4, a quarter of the old value remains: from 2 towards
            // 10, this gives 8.
            for (std::size_t part = 0; layer.fadeLeft > 0 && part < value.size(); ++part) {
                value[part] = Lerp(value[part], track.from[part], static_cast<float>(layer.fadeLeft / layer.fade));
            }
            track.property.Set(value);
            if (own != run) return;  // a hook has started a newer run
        }
    }
}

bool Animator::IsMovedBy(const Layer& layer, std::string_view path) {
    return std::ranges::any_of(layer.tracks, [&](const Track& track) { return *track.path == path; });
}

// Restores the original value of each property that no state animates any more.
void Animator::GiveBack() {
    hasFreeOriginals = false;
    std::vector<std::pair<std::string, AnimatedProperty::Parts>> free;
    for (Layer& layer : layers) {
        // Tracks without a curve serve only the fade. Once it is over, they must go, or their
        // originals would count as still in use.
        if (layer.fadeLeft <= 0) std::erase_if(layer.tracks, [](const Track& track) { return !track.curve; });
    }
    std::erase_if(originals, [&](const auto& original) {
        for (const Layer& layer : layers) {
            if (IsMovedBy(layer, original.first)) return false;
        }
        // Collected first and set at the end, since setting a value can run hooks that change the
        // layers and `originals`.
        free.push_back(original);
        return true;
    });
    // The property is looked up again by its path; if it is gone by now, Set does nothing.
    for (const auto& [path, value] : free) AnimatedProperty(Object(), path).Set(value);
}

bool Animator::IsResting() const {
    return !isTouched && std::ranges::all_of(layers, [&](const Layer& layer) {
        // A layer that may still leave its state is not at rest, as its transitions have yet to be
        // searched.
        return layer.isEntered && !layer.played && !layer.mayLeave && !IsMoving(layer);
    });
}

void Animators::Update(float seconds) {
    const auto run = [this](std::size_t i, float time) {
        // Copied, because a report can wake other animators, and the growing list may move its
        // entries.
        const Ref<Animator> animator = awake[i];
        if (!animator) return;
        try {
            animator->Run(time, 1);
        } catch (const std::exception& exception) {
            Log::Exception(exception, "Animator " + animator->Object().name);
        }
        if (animator->IsActiveAndEnabled() && !animator->IsResting()) return;
        animator->isAwake = false;
        // Only emptied here, so that the indices of the loops stay right. The gaps are removed at
        // the end.
        awake[i] = nullptr;
    };
    // Animators woken during this update get no time from it.
    const std::size_t known = awake.size();
    for (std::size_t i = 0; i < known; ++i) run(i, seconds);
    // Reports can create animators. They enter their first states now, or one frame would show the raw template.
    for (std::size_t i = known, count = awake.size(); i < count; ++i) {
        if (awake[i] && !awake[i]->layers.empty() && !awake[i]->layers.front().isEntered) run(i, 0);
    }
    std::erase(awake, nullptr);
}

}
