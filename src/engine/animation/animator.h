#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animated_property.h"
#include "engine/animation/animator_graph.h"
#include "engine/callback.h"

namespace quintara::engine {

// Plays the clips of a state graph on its object. It also runs without a window, because screens wait for states to be
// entered and left.
//
// Setters only store values: transitions, reports and events happen in `Advance`, which also runs once per frame.
// Reports and events are called one at a time, in the order in which they came up, even if one of them calls `Advance`
// or `Play`. Such a call ends the advance during which it was made.
//
// A disabled animator stands still. When its object is deactivated, it returns to the first states and the initial
// parameters of the graph. Only parameters that were set after the last advance are kept.
class Animator : public Component {
public:
    static void Describe(Description<Animator>& d);

    const AnimatorGraph* GetGraph() const { return graph; }
    void SetGraph(const AnimatorGraph* value);  // restarts the animator
    bool IsInitialized() const { return hasStarted || Object().IsActiveInHierarchy(); }

    void SetBool(std::string_view parameter, bool value) { Set(parameter, value); }
    void SetInteger(std::string_view parameter, int value) { Set(parameter, value); }
    void SetFloat(std::string_view parameter, float value) { Set(parameter, value); }
    void SetTrigger(std::string_view trigger) { Set(trigger, 1); }
    void ResetTrigger(std::string_view trigger) { Set(trigger, 0); }
    bool GetBool(std::string_view parameter) const { return Get(parameter) != 0; }
    int GetInteger(std::string_view parameter) const { return static_cast<int>(Get(parameter)); }
    float GetFloat(std::string_view parameter) const { return static_cast<float>(Get(parameter)); }

    // Enters the state at the next advance. `normalizedTime` is where its clip starts, from 0 to 1.
    void Play(std::string_view state, int layer = 0, float normalizedTime = 0);
    void Play(int stateHash, int layer = 0, float normalizedTime = 0);

    // Advances at once. With a time near 0 each layer takes at most one transition, otherwise as many as fit into the
    // time. FLT_MAX plays the current state to its end and takes the one transition out of it.
    void Advance(float seconds);
    void Rebind();  // returns to the first states and the initial values

    int LayerCount() const { return static_cast<int>(layers.size()); }
    const AnimatorState* FindState(int stateHash, int layer = 0) const;
    const AnimatorState* CurrentState(int layer = 0) const;  // null without a graph
    int CurrentStateHash(int layer = 0) const;               // 0 without a graph
    float CurrentStateLength(int layer = 0) const;           // in seconds, at the current speed
    const AnimationClip* CurrentClip(int layer = 0) const;
    bool IsInTransition(int layer = 0) const;  // still fading from the previous state

    // Finds a clip by its name. A clip without a name has the name of its state.
    const AnimationClip* FindClip(std::string_view name) const;
    void ReplaceClip(const std::string& name, const AnimationClip* clip);

    float Speed() const { return speed; }
    void SetSpeed(float value);
    bool FiresEvents() const { return firesEvents; }
    void SetFiresEvents(bool value) { firesEvents = value; }

    // For state behaviours: calls `call` after all reports that are already waiting.
    void Report(Callback<> call);

protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
    void OnDisabled() override;

    std::map<std::string, const AnimationClip*> clips;  // replacements for clips of the graph, by name

private:
    friend class Animators;

    struct Parameter {
        double value = 0;
        bool isTrigger = false;
        bool isNew = false;  // set since the last advance
    };
    struct Track {
        const std::string* path;
        AnimatedProperty property;
        const Curve* curve;            // null: fades back to the original value
        AnimatedProperty::Parts from;  // the value when the fade began
    };
    struct Layer {
        const AnimatorState* state = nullptr;
        bool isEntered = false;  // the clip is loaded and the behaviours have been told
        float startTime = 0;     // from 0 to 1, as a share of the clip
        double fade = 0;
        double fadeLeft = 0;

        const AnimationClip* clip = nullptr;
        std::vector<Track> tracks;
        double length = 0;
        double time = 0;
        std::size_t nextEvent = 0;
        bool mayLeave = true;  // false after a search found no open transition, until something changes

        const AnimatorState* played = nullptr;  // the state that `Play` has asked for
        float playedTime = 0;
    };

    void Set(std::string_view parameter, double value);
    double Get(std::string_view parameter) const;
    void Wake();
    void Restart(bool keepsNewParameters);

    void Run(double seconds, int changes);
    void RunLayer(std::size_t index, double seconds, int changes);
    void Change(std::size_t index, const AnimatorState& state, float startTime, float fade);
    void Enter(std::size_t index);
    void LoadClip(Layer& layer, double startTime);
    double Pass(Layer& layer, double seconds);
    const AnimatorTransition* FindWay(std::size_t index);
    bool Holds(const ParameterTests::Test& test) const;
    bool IsMoving(const Layer& layer) const;
    bool IsResting() const;
    double SpeedOf(const AnimatorState& state) const;
    const AnimationClip* ClipOf(const AnimatorState& state) const;
    static const ClipEvent* NextEvent(const Layer& layer);

    using StateHook = void (StateBehaviour::*)(Animator&, const AnimatorState&, int) const;
    void ReportState(std::size_t index, const AnimatorState& state, StateHook hook);
    void Fire(const ClipEvent& event);
    void Deliver();

    void Show();
    void GiveBack();
    static bool IsMovedBy(const Layer& layer, std::string_view path);

    const AnimatorGraph* graph = nullptr;
    float speed = 1;
    bool firesEvents = true;

    std::map<std::string, Parameter, std::less<>> parameters;
    std::vector<Layer> layers;
    // The values before any state changed them. It is a described field so that a copy of the object can restore them,
    // too.
    std::map<std::string, AnimatedProperty::Parts> originals;
    bool hasFreeOriginals = false;  // no state may be animating some of them any more

    std::vector<Callback<>> reports;
    int run = 0;            // counts the runs, so that an older one notices that a newer has begun
    bool isTouched = true;  // something was set since the last advance
    bool isAwake = false;
    bool hasStarted = false;
};

// Advances the animators of a world once per frame. Animators with nothing left to do are skipped.
class Animators {
public:
    void Update(float seconds);

private:
    friend class Animator;

    std::vector<Ref<Animator>> awake;
};

}
