/*
 * Declares small steps from which tutorials are put together. A step gets what it needs in its
 * constructor and uses it when the routine from Execute runs, which may be much later, so what it
 * refers to must still exist then. Steps that wait for a state derive from ConditionTutorialStep
 * and hand it a predicate. Creating and destroying an object are separate steps, linked by a
 * shared pointer, so that others can run in between.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/ref.h"
#include "meta/menu/main_dialog_contexts.h"
#include "tutorial/tutorial_controller.h"
#include "tutorial/tutorial_service.h"

// The steps that all kinds of tutorials share.
namespace quintara::tutorial {

struct ATutorialSequenceDefinition;

class LogTutorialStep : public ITutorialStep {
public:
    explicit LogTutorialStep(std::string logText) : logText(std::move(logText)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    std::string logText;
};

class DelayTutorialStep : public ITutorialStep {
public:
    explicit DelayTutorialStep(float delay) : delay(delay) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    // In seconds.
    float delay;
};

// Creates the object when it runs, not when it is constructed, so Instance() has nothing to give
// before that. Running it again replaces the remembered instance but does not destroy the earlier
// one.
class InstantiateSceneObjectTutorialStep : public ITutorialStep {
public:
    // The parent may be null, the template may not.
    explicit InstantiateSceneObjectTutorialStep(const engine::SceneObject& sceneObjectTemplate,
                                                engine::SceneObject* parent = nullptr)
        : sceneObjectTemplate(&sceneObjectTemplate),
          parent(parent) {}
    engine::Routine Execute(TutorialController& controller) override;

    engine::SceneObject* Instance() const { return instance.Get(); }

private:
    engine::Ref<const engine::SceneObject> sceneObjectTemplate;
    engine::Ref<engine::SceneObject> parent, instance;
};

class DestroySceneObjectTutorialStep : public ITutorialStep {
public:
    explicit DestroySceneObjectTutorialStep(std::shared_ptr<InstantiateSceneObjectTutorialStep> instantiator)
        : instantiator(std::move(instantiator)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    // Shared ownership keeps the instantiating step, and with it the reference to the object,
    // until this step has used it.
    std::shared_ptr<InstantiateSceneObjectTutorialStep> instantiator;
};

// Calls the action within Execute and lets no frame pass. The action must not be empty, since
// calling an empty std::function throws, and what it captures by reference has to live until the
// step runs.
class CustomTutorialStep : public ITutorialStep {
public:
    explicit CustomTutorialStep(std::function<void()> action) : action(std::move(action)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    std::function<void()> action;
};

// Like CustomTutorialStep, and then waits for the next frame.
class ActionTutorialStep : public CustomTutorialStep {
public:
    using CustomTutorialStep::CustomTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

// Tests the condition before it first waits, so one that is already true costs no frame. The
// condition is called once a frame until it holds, so it should be cheap and free of side effects;
// there is no time limit.
class ConditionTutorialStep : public ITutorialStep {
public:
    explicit ConditionTutorialStep(std::function<bool()> condition) : condition(std::move(condition)) {}
    engine::Routine Execute(TutorialController& controller) override;
    // Evaluates the condition anew on each call and does not depend on whether the step has run.
    bool IsFulfilled() const { return condition(); }

private:
    std::function<bool()> condition;
};

// Steps of a tutorial that depend on what the player does, written as a routine. Guided steps that it runs do not make
// `IsGuidedTutorialActive` true.
class GroupedTutorialStep : public ITutorialStep {
public:
    using Script = std::function<engine::Routine(TutorialController& controller)>;

    explicit GroupedTutorialStep(Script script) : script(std::move(script)) {}
    engine::Routine Execute(TutorialController& controller) override { return script(controller); }

private:
    // Must live as long as the routine does: if the script is a coroutine lambda, its captures
    // stay in this object and are not copied into the routine.
    Script script;
};

// Marks a tutorial of the menu's ordered list as finished, so that the next one can start.
class NotifyFinishedTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// Marks an asynchronous tutorial as finished.
class NotifyFinishedAsyncTutorialStep : public ITutorialStep {
public:
    explicit NotifyFinishedAsyncTutorialStep(const ATutorialSequenceDefinition& tutorial) : tutorial(&tutorial) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    // Not owned; the definition must exist until the step has run.
    const ATutorialSequenceDefinition* tutorial;
};

// Waits until the dialog is in front and takes input.
template<class Dialog> class WaitForMenuInteractibleTutorialStep : public ConditionTutorialStep {
public:
    // The predicate is static, as it needs nothing from this object, whose base is constructed
    // first.
    WaitForMenuInteractibleTutorialStep() : ConditionTutorialStep(IsInteractible) {}

private:
    static bool IsInteractible() {
        auto* const dialog = FindForegroundDialog<Dialog>();
        // A dialog that is missing or not in front counts as not ready, so the step goes on
        // waiting.
        return dialog && dialog->InteractionController().IsInteractable();
    }
};

// Waits until the main dialog is in front, and then for one more frame, which a plain
// ConditionTutorialStep would not do.
class WaitForMainDialogTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// Waits until the main dialog is in front with one of the given tabs open.
class WaitForMainDialogTabTutorialStep : public ConditionTutorialStep {
public:
    explicit WaitForMainDialogTabTutorialStep(std::vector<meta::EMainDialogTabs> tabs);
};

// Waits until the map stands still.
class WaitForMainDialogTransitionTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

}
