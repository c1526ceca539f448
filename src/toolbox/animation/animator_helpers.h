#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/animation/animator.h"

namespace quintara::toolbox {

// A value for a parameter of an animator, to be applied later: {"IsVisible", true}, {"Show", Trigger{}}.
struct AnimatorParameter {
    struct Trigger {
        bool activate = true;  // false: resets the trigger
    };
    void ApplyParameter(engine::Animator& animator) const;

    std::string parameterName;
    std::variant<bool, int, float, Trigger> value;
};

// Sets parameters of the animator on its object. If the animator is not ready, they are applied as soon as it is. Once
// that was necessary, each enabling also applies the default parameters and advances the animator by at least a second.
class AdvancedAnimator : public engine::Component {
public:
    static void Describe(engine::Description<AdvancedAnimator>& d);

    engine::Animator* GetAnimator();

    void SetBool(std::string name, bool value) { Set({std::move(name), value}); }
    void SetInteger(std::string name, int value) { Set({std::move(name), value}); }
    void SetFloat(std::string name, float value) { Set({std::move(name), value}); }
    void SetTrigger(std::string name) { Set({std::move(name), AnimatorParameter::Trigger{true}}); }
    void ResetTrigger(std::string name) { Set({std::move(name), AnimatorParameter::Trigger{false}}); }

    // Default parameters are applied before the waiting ones.
    void SetDefaultParameter(AnimatorParameter parameter, bool applyImmediately);
    void RemoveDefaultParameter(std::string_view name);
    void ClearDefaultParameters() { defaultParameters.clear(); }

    void UpdateAnimator(float deltaTime);  // advances it at once, or when it is ready

protected:
    void OnEnabled() override;

private:
    bool IsReady();
    void Set(AnimatorParameter parameter);
    engine::Routine ApplyWhenReady();
    void ApplyParameters();

    engine::Ref<engine::Animator> animator;
    float onEnableUpdate = 1;
    bool hasEverWaited = false;
    std::vector<AnimatorParameter> pendingParameters;
    std::vector<AnimatorParameter> defaultParameters;
    engine::RoutineHandle waiting;
};

// These use the AdvancedAnimator next to the animator, which is added if necessary.
void SetTriggerSafe(engine::Animator& animator, std::string trigger);
void SetIntegerSafe(engine::Animator& animator, std::string name, int value);
void SetFloatSafe(engine::Animator& animator, std::string name, float value);
void SetBoolSafe(engine::Animator& animator, std::string name, bool value);

// Waits for the length of the state in which the layer is now.
engine::Seconds WaitForClipEnd(const engine::Animator& animator, int layer);
void ResetLayer(engine::Animator& animator, int layer, int defaultState);

// Lets events in data set parameters of the animator on its object.
class AnimatorParameterController : public engine::Component {
public:
    static void Describe(engine::Description<AnimatorParameterController>& d);

    void EnableBool(const std::string& parameter) { animator->SetBool(parameter, true); }
    void DisableBool(const std::string& parameter) { animator->SetBool(parameter, false); }
    void SetTrigger(const std::string& trigger) { animator->SetTrigger(trigger); }
    void ResetTrigger(const std::string& trigger) { animator->ResetTrigger(trigger); }

    void SetParameterName(const std::string& name) { parameterName = name; }  // for the functions below
    void SetBool(bool value) { animator->SetBool(parameterName, value); }
    void SetInteger(int value) { animator->SetInteger(parameterName, value); }
    void SetFloat(float value) { animator->SetFloat(parameterName, value); }

protected:
    void OnCreated() override { animator = Object().Get<engine::Animator>(); }

private:
    std::string parameterName;
    engine::Ref<engine::Animator> animator;
};

// Resets the animator on its object to the states it had when it was created, whenever this component is disabled. It
// must be listed before the animator, so that it is disabled first.
class AnimatorDisableReset : public engine::Component {
public:
    static void Describe(engine::Description<AnimatorDisableReset>& d);
    void Initialize();

protected:
    void OnCreated() override { Initialize(); }
    void OnDisabled() override;

private:
    engine::Ref<engine::Animator> animator;
    std::vector<int> startStates;  // by layer
};

}
