#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animated_property.h"
#include "engine/animation/animator_graph.h"
#include "engine/callback.h"

namespace quintara::engine {

// Leads its object through the states of a graph. Screens wait for states to be entered and left, so all of this
// happens without a window, too.
//
// Nothing changes inside a setter: transitions, reports and events come when the animator advances, once per frame or
// when told to. Reports and events are called one at a time in the order in which they came up, also when a call
// advances the animator again. A call that does so, or plays a state, ends the advance that it came from.
//
// While disabled it stands still. When its object is deactivated it goes back to the first states and the values of
// the graph; only parameters that were set since it last advanced stay for the next start.
class Animator : public Component {
public:
    static void Describe(Description<Animator>& d);

    const AnimatorGraph* GetGraph() const { return graph; }
    void SetGraph(const AnimatorGraph* value);  // begins anew
    bool IsInitialized() const { return hasStarted || Object().IsActiveInHierarchy(); }

    void SetBool(std::string_view parameter, bool value) { Set(parameter, value); }
    void SetInteger(std::string_view parameter, int value) { Set(parameter, value); }
    void SetFloat(std::string_view parameter, float value) { Set(parameter, value); }
    void SetTrigger(std::string_view trigger) { Set(trigger, 1); }
    void ResetTrigger(std::string_view trigger) { Set(trigger, 0); }
    bool GetBool(std::string_view parameter) const { return Get(parameter) != 0; }
    int GetInteger(std::string_view parameter) const { return static_cast<int>(Get(parameter)); }
    float GetFloat(std::string_view parameter) const { return static_cast<float>(Get(parameter)); }

    // Enters the state when it next advances, at this part of its clip: 0.999 ends in the frame after.
    void Play(std::string_view state, int layer = 0, float normalizedTime = 0);
    void Play(int stateHash, int layer = 0, float normalizedTime = 0);

    // Lets time pass at once. Each layer takes one transition at most when the time is 0 or next to nothing, and as
    // many as there is time for otherwise. The largest float ends the current state and takes the one transition out of
    // it.
    void Advance(float seconds);
    void Rebind();  // back to the first states and the values of the graph

    int LayerCount() const { return static_cast<int>(layers.size()); }
    const AnimatorState* FindState(int stateHash, int layer = 0) const;
    const AnimatorState* CurrentState(int layer = 0) const;  // null without a graph
    int CurrentStateHash(int layer = 0) const;               // 0 without a graph
    float CurrentStateLength(int layer = 0) const;           // in seconds, at the current speed
    const AnimationClip* CurrentClip(int layer = 0) const;
    bool IsInTransition(int layer = 0) const;  // the looks of the last state are still fading out

    // By name; a clip that has none is called like its state.
    const AnimationClip* FindClip(std::string_view name) const;
    void ReplaceClip(const std::string& name, const AnimationClip* clip);

    float Speed() const { return speed; }
    void SetSpeed(float value);
    bool FiresEvents() const { return firesEvents; }
    void SetFiresEvents(bool value) { firesEvents = value; }

    // For state behaviours: calls it after what has come up before.
    void Report(Callback<> call);

protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
    void OnDisabled() override;

    std::map<std::string, const AnimationClip*> clips;  // in place of the graph's, by name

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
        const Curve* curve;            // null: on its way back to the original value
        AnimatedProperty::Parts from;  // before the fade
    };
    struct Layer {
        const AnimatorState* state = nullptr;
        bool isEntered = false;  // its clip is there, and listeners were told
        float startTime = 0;     // as a part of the clip
        double fade = 0;
        double fadeLeft = 0;

        const AnimationClip* clip = nullptr;
        std::vector<Track> tracks;
        double length = 0;
        double time = 0;
        std::size_t nextEvent = 0;
        bool mayLeave = true;  // something has changed since no transition was open

        const AnimatorState* played = nullptr;  // to be entered next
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
    // What states move, as it was before. Described, because a copy that is made meanwhile needs it, too.
    std::map<std::string, AnimatedProperty::Parts> originals;
    bool hasFreeOriginals = false;  // some may have to be given back

    std::vector<Callback<>> reports;
    int run = 0;            // grows with whatever ends a running advance
    bool isTouched = true;  // since it last advanced
    bool isAwake = false;
    bool hasStarted = false;
};

// Advances the animators of a world once per frame, except those that have come to rest.
class Animators {
public:
    void Update(float seconds);

private:
    friend class Animator;

    std::vector<Ref<Animator>> awake;
};

}
