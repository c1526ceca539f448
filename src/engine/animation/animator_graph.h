#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets.h"
#include "engine/curve.h"

namespace quintara::engine {

class Animator;
struct AnimatorState;

// The hash that stands for the name of a state.
constexpr int StateHash(std::string_view name) {
    std::uint32_t hash = 2166136261;
    for (const char each : name) hash = (hash ^ static_cast<unsigned char>(each)) * 16777619;
    return static_cast<int>(hash);
}

// When the clip reaches `time`, calls an operation of the components on the animator's object. It has at most one of
// the three arguments.
struct ClipEvent {
    static void Describe(Description<ClipEvent>& d);
    CallArgument Argument() const;

    float time = 0;
    std::string call;
    std::optional<double> number;
    std::optional<std::string> text;
    const Asset* asset = nullptr;
};

// A curve of a clip. In data it can also be a single number, which stays constant.
struct ClipCurve : Curve {};

template<> struct Codec<ClipCurve> : detail::PlainCodec<ClipCurve> {
    static void Read(ClipCurve& to, const JsonValue& json);
    static void Write(const ClipCurve& value, JsonWriter& json) { Codec<Curve>::Write(value, json); }
};

// The animation of an object and its children during a state. AnimatedProperty explains the names of the curves.
//
//     {"type": "AnimationClip", "length": 0.4, "curves": {"Panel:scale": [[0, 0], [0.4, 1]], "Panel/Glow:active": 1},
//      "events": [{"time": 0.2, "call": "PlayAudio", "asset": "audio/whoosh"}]}
class AnimationClip : public Asset {
public:
    static void Describe(Description<AnimationClip>& d);
    float Length() const;  // `length`, or the end of the last curve or event if that is later

    std::string name;
    float length = 0;
    bool loops = false;
    std::map<std::string, ClipCurve> curves;
    std::vector<ClipEvent> events;  // sorted by time
};

// Gets a call when a state is entered or left. One instance serves all animators that use the graph.
class StateBehaviour : public virtual Living {
public:
    static void Describe(Description<StateBehaviour>&) {}
    virtual void OnStateEntered(Animator&, const AnimatorState&, int /*layer*/) const {}
    virtual void OnStateLeft(Animator&, const AnimatorState&, int /*layer*/) const {}
};

// The condition of a transition, such as "IsOpen and not IsLocked and Loops > 0".
struct ParameterTests {
    struct Test {
        std::string parameter;
        bool (*holds)(double value, double limit);
        double limit;
    };

    std::string text;
    std::vector<Test> tests;
};

template<> struct Codec<ParameterTests> : detail::PlainCodec<ParameterTests> {
    static void Read(ParameterTests& to, const JsonValue& json);
    static void Write(const ParameterTests& value, JsonWriter& json) { json.Text(value.text); }
};

struct AnimatorTransition {
    static void Describe(Description<AnimatorTransition>& d);
    bool WaitsForEnd() const { return atEnd || when.tests.empty(); }

    std::string to;
    ParameterTests when;
    bool atEnd = false;  // waits for the end of the clip, or of one loop of it
    float fade = 0;      // seconds of cross-fade to the next state
};

struct AnimatorState {
    static void Describe(Description<AnimatorState>& d);
    const std::string& ClipName() const { return clip && !clip->name.empty() ? clip->name : name; }

    std::string name;
    const AnimationClip* clip = nullptr;
    float speed = 1;
    std::string speedParameter;  // multiplies the speed
    std::vector<std::unique_ptr<StateBehaviour>> behaviours;
    std::vector<AnimatorTransition> transitions;  // the first open one is taken
};

struct AnimatorLayer {
    static void Describe(Description<AnimatorLayer>& d);
    const AnimatorState* Find(int stateHash) const;

    std::vector<AnimatorState> states;  // the first one is the start state
    // Tried before those of the state; only a trigger can restart the same state.
    std::vector<AnimatorTransition> anyState;
};

// An initial value. A trigger is 1 from when it is set until a transition uses it.
struct GraphParameter {
    double value = 0;
    bool isTrigger = false;
};

template<> struct Codec<GraphParameter> : detail::PlainCodec<GraphParameter> {
    static void Read(GraphParameter& to, const JsonValue& json);
    static void Write(const GraphParameter& value, JsonWriter& json);
};

// The states that an animator goes through:
//
//     {
//       "type": "AnimatorGraph",
//       "parameters": {"IsOpen": false, "Shake": "trigger"},
//       "behaviours": [{"type": "StateEventDispatcher"}],
//       "layers": [{
//         "states": [
//           {"name": "Closed", "clip": {"curves": {"Panel:active": false}},
//            "transitions": [{"to": "Opening", "when": "IsOpen"}]},
//           {"name": "Opening", "clip": "clips/pop_up", "transitions": [{"to": "Open"}]},
//           {"name": "Open", "transitions": [{"to": "Closed", "when": "not IsOpen"}]},
//           {"name": "Shaking", "clip": "clips/shake", "transitions": [{"to": "Open"}]}
//         ],
//         "anyState": [{"to": "Shaking", "when": "Shake"}]
//       }]
//     }
class AnimatorGraph : public Asset {
public:
    static void Describe(Description<AnimatorGraph>& d);

    std::map<std::string, GraphParameter> parameters;
    std::vector<std::unique_ptr<StateBehaviour>> behaviours;  // called for every state
    std::vector<AnimatorLayer> layers;

protected:
    void OnLoaded() override;  // throws if a transition or parameter does not exist
};

}
