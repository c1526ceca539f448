/*
 * Turns the JSON of clips and state graphs into objects and checks that a loaded graph is
 * consistent. The `Describe` functions name the fields, and the codecs read values that have a
 * short form: a bare number as a curve, a line of text as a list of tests, and "trigger" as a
 * parameter. The codecs see only their own value, so mistakes between parts, such as a transition
 * to a state that does not exist, come to light in `OnLoaded`.
 */
#include "engine/animation/animator_graph.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "engine/text.h"

namespace quintara::engine {

namespace {

// Parameters and curves hold only numbers, so true counts as 1 and false as 0.
double NumberOrBool(const JsonValue& json) { return json.IsBool() ? json.Bool() : json.Number(); }

struct Comparison {
    std::string_view sign;
    bool (*holds)(double, double);

    // Gives null for a word that is no comparison, which tells the parser that the test has ended.
    // The table is static, so the pointer stays valid.
    static const Comparison* Of(std::string_view sign) {
        static constexpr Comparison all[] = {
            {"!=", [](double a, double b) { return a != b; }}, {"==", [](double a, double b) { return a == b; }},
            {">", [](double a, double b) { return a > b; }},   {">=", [](double a, double b) { return a >= b; }},
            {"<", [](double a, double b) { return a < b; }},   {"<=", [](double a, double b) { return a <= b; }},
        };
        const auto* const found = std::ranges::find(all, sign, &Comparison::sign);
        return found == std::end(all) ? nullptr : found;
    }
};

}

void ClipEvent::Describe(Description<ClipEvent>& d) {
    using D = ClipEvent;
    d.Fields<&D::time, &D::call, &D::number, &D::text, &D::asset>();
}

// If several are set, the asset wins over the text and the text over the number. An empty text or
// the number 0 still counts as set.
CallArgument ClipEvent::Argument() const {
    if (asset) return asset;
    if (text) return *text;
    if (number) return *number;
    return {};
}

void Codec<ClipCurve>::Read(ClipCurve& to, const JsonValue& json) {
    if (json.IsArray())
        Codec<Curve>::Read(to, json);
    else
        to = {Curve::Linear({{0, static_cast<float>(NumberOrBool(json))}})};
}

void AnimationClip::Describe(Description<AnimationClip>& d) {
    using D = AnimationClip;
    d.Base<Asset>().Fields<&D::name, &D::length, &D::loops, &D::curves, &D::events>();
}

float AnimationClip::Length() const {
    float longest = length;
    for (const auto& [path, curve] : curves) longest = std::max(longest, curve.LastTime());
    for (const auto& event : events) longest = std::max(longest, event.time);
    return longest;
}

// Splits at white space, so a sign needs spaces around it: "Loops>0" would be read as the name of
// a parameter. "IsOpen and not IsLocked and Loops > 0" becomes IsOpen != 0, IsLocked == 0 and
// Loops > 0.
void Codec<ParameterTests>::Read(ParameterTests& to, const JsonValue& json) {
    to = {std::string(json.Text()), {}};
    std::istringstream words(to.text);
    // Lets the first test pass the check that later ones need an "and" before them.
    std::string word = "and";
    do {
        if (word != "and") json.Fail(Format("expected 'and' or a comparison instead of '{0}'", word));
        ParameterTests::Test test{"", Comparison::Of("!=")->holds, 0};
        words >> test.parameter;
        const bool isNegated = test.parameter == "not";
        if (isNegated) {
            test.holds = Comparison::Of("==")->holds;
            words >> test.parameter;
        }
        if (!words) json.Fail("ends too early");
        words >> word;
        // A negated test takes no comparison, so in "not Loops > 0" the sign is rejected as a
        // missing "and".
        const auto* comparison = words && !isNegated ? Comparison::Of(word) : nullptr;
        if (comparison) {
            test.holds = comparison->holds;
            if (!(words >> test.limit)) json.Fail(Format("'{0}' needs a number", word));
            // Fails at the end of the text, which ends the loop; otherwise the next round checks
            // the word.
            words >> word;
        }
        to.tests.push_back(std::move(test));
    } while (words);
}

void AnimatorTransition::Describe(Description<AnimatorTransition>& d) {
    using D = AnimatorTransition;
    d.Fields<&D::to, &D::when, &D::atEnd, &D::fade>();
}

void AnimatorState::Describe(Description<AnimatorState>& d) {
    using D = AnimatorState;
    d.Fields<&D::name, &D::clip, &D::speed, &D::speedParameter, &D::behaviours, &D::transitions>();
}

void AnimatorLayer::Describe(Description<AnimatorLayer>& d) {
    d.Fields<&AnimatorLayer::states, &AnimatorLayer::anyState>();
}

// Compares only hashes, so it relies on `OnLoaded` to keep them unique within a layer. The result
// points into `states`.
const AnimatorState* AnimatorLayer::Find(int stateHash) const {
    const auto found = std::ranges::find(states, stateHash, [](const auto& each) { return StateHash(each.name); });
    return found == states.end() ? nullptr : &*found;
}

void Codec<GraphParameter>::Read(GraphParameter& to, const JsonValue& json) {
    to.isTrigger = json.IsText();
    if (to.isTrigger && json.Text() != "trigger") json.Fail("expected a number, true, false or \"trigger\"");
    // A trigger starts unset.
    to.value = to.isTrigger ? 0 : NumberOrBool(json);
}

void Codec<GraphParameter>::Write(const GraphParameter& value, JsonWriter& json) {
    if (value.isTrigger)
        json.Text("trigger");
    else
        json.Number(value.value);
}

void AnimatorGraph::Describe(Description<AnimatorGraph>& d) {
    using D = AnimatorGraph;
    d.Base<Asset>().Fields<&D::parameters, &D::behaviours, &D::layers>();
}

void AnimatorGraph::OnLoaded() {
    const auto require = [&](bool isTrue, std::string_view what, const std::string& name) {
        if (!isTrue) throw DataError(Format("{0}.json: {1} '{2}'", Path(), what, name));
    };
    const auto checkTransition = [&](const AnimatorLayer& layer, const AnimatorTransition& transition) {
        require(layer.Find(StateHash(transition.to)), "a transition leads to the unknown state", transition.to);
        for (const auto& test : transition.when.tests) {
            require(parameters.contains(test.parameter), "a transition tests the unknown parameter", test.parameter);
        }
    };
    for (const auto& layer : layers) {
        require(!layer.states.empty(), "there is no state in a layer of", Path());
        for (const auto& transition : layer.anyState) {
            checkTransition(layer, transition);
            // Without tests it would wait only for the end of a clip, whichever state is playing.
            require(!transition.when.tests.empty(), "a transition from any state tests nothing before", transition.to);
        }
        std::set<int> hashes;
        for (const auto& state : layer.states) {
            // Also catches different names with the same hash, since `Find` could reach only the
            // first of them. Each layer has its own set, so layers may share names.
            require(hashes.insert(StateHash(state.name)).second, "there are two states", state.name);
            require(state.speedParameter.empty() || parameters.contains(state.speedParameter),
                    "the speed hangs on the unknown parameter", state.speedParameter);
            for (const auto& transition : state.transitions) checkTransition(layer, transition);
            // Events at the same time are allowed, and so is a state without a clip.
            const bool isInOrder = !state.clip || std::ranges::is_sorted(state.clip->events, {}, &ClipEvent::time);
            require(isInOrder, "events are not in the order of time in the clip of", state.name);
        }
    }
}

}
