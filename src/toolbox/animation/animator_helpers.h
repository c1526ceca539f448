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
        bool activate = true;  // else it is reset
    };
    void ApplyParameter(engine::Animator& animator) const;

    std::string parameterName;
    std::variant<bool, int, float, Trigger> value;
};

// Sets parameters of the animator beside it also when that is not ready for them: then they wait until it is. From the
// first time this was needed on, each enabling applies the defaults and lets at least a second pass.
class AdvancedAnimator : public engine::Component {
public:
    static void Describe(engine::Description<AdvancedAnimator>& d);

    engine::Animator* GetAnimator();

    void SetBool(std::string name, bool value) { Set({std::move(name), value}); }
    void SetInteger(std::string name, int value) { Set({std::move(name), value}); }
    void SetFloat(std::string name, float value) { Set({std::move(name), value}); }
    void SetTrigger(std::string name) { Set({std::move(name), AnimatorParameter::Trigger{true}}); }
    void ResetTrigger(std::string name) { Set({std::move(name), AnimatorParameter::Trigger{false}}); }

    // Applied again before those that wait.
    void SetDefaultParameter(AnimatorParameter parameter, bool applyImmediately);
    void RemoveDefaultParameter(std::string_view name);
    void ClearDefaultParameters() { defaultParameters.clear(); }

    void UpdateAnimator(float deltaTime);  // at once, or when it is ready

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

// Through the AdvancedAnimator beside the animator, which is added if there is none.
void SetTriggerSafe(engine::Animator& animator, std::string trigger);
void SetIntegerSafe(engine::Animator& animator, std::string name, int value);
void SetFloatSafe(engine::Animator& animator, std::string name, float value);
void SetBoolSafe(engine::Animator& animator, std::string name, bool value);

// Waits as long as the state lasts that the layer is in now.
engine::Seconds WaitForClipEnd(const engine::Animator& animator, int layer);
void ResetLayer(engine::Animator& animator, int layer, int defaultState);

// Lets events in data set parameters of the animator beside it.
class AnimatorParameterController : public engine::Component {
public:
    static void Describe(engine::Description<AnimatorParameterController>& d);

    void EnableBool(const std::string& parameter) { animator->SetBool(parameter, true); }
    void DisableBool(const std::string& parameter) { animator->SetBool(parameter, false); }
    void SetTrigger(const std::string& trigger) { animator->SetTrigger(trigger); }
    void ResetTrigger(const std::string& trigger) { animator->ResetTrigger(trigger); }

    void SetParameterName(const std::string& name) { parameterName = name; }  // for the following
    void SetBool(bool value) { animator->SetBool(parameterName, value); }
    void SetInteger(int value) { animator->SetInteger(parameterName, value); }
    void SetFloat(float value) { animator->SetFloat(parameterName, value); }

protected:
    void OnCreated() override { animator = Object().Get<engine::Animator>(); }

private:
    std::string parameterName;
    engine::Ref<engine::Animator> animator;
};

// Puts the animator back to the states in which it was created, whenever this component is disabled. It must stand
// before the animator, so that it is disabled first.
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
