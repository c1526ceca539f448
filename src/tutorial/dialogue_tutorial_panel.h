#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "meta/widgets/async_hero_anchor.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::tutorial {

struct DialogueEntry;

// Shows only the first letters of the label beside it. The hidden letters keep their space, so that no word jumps to
// the next line while it is typed.
class TypedText : public engine::Component, public engine::IMeshModifier {
public:
    static void Describe(engine::Description<TypedText>& d) { d.Base<Component>(); }
    void SetShownLetters(int value);
    void ModifyMesh(engine::Mesh& mesh) override;

private:
    int shownLetters = 0;
};

// The heroes who talk, and the box with what they say.
class DialogueTutorialPanelScript : public engine::Component {
public:
    static void Describe(engine::Description<DialogueTutorialPanelScript>& d);

    void SetBackground(const app::AssetReference& sprite);  // loads it, so it appears in a later frame
    bool IsLoadingBackground() const { return isLoadingBackground; }
    void SetSpeakers(const DialogueEntry& entry);

    // To be awaited.
    engine::Routine Animate(std::string trigger, float longest);  // until the animation says that it has finished
    engine::Routine TypeLine(std::string key);                    // until it can be read; a tap shows all of it
    engine::Routine WaitForClick();

    void UserActionClick() { wasClicked = true; }
    void EventAnimationFinished() { hasAnimationFinished = true; }

protected:
    void OnCreated() override;

private:
    engine::Ref<meta::AsyncHeroAnchorUI> leftCharacter, rightCharacter;
    engine::Ref<engine::Transform> namePlate;  // on the speaker's side
    engine::Ref<ui::LocalizedTextComponent> characterNameTxt, dialogTxt;
    engine::Ref<TypedText> typedText;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Image> background, shade;
    engine::Ref<engine::SceneObject> continueHint;  // shown while the panel waits for a tap

    bool isLoadingBackground = false;
    bool wasClicked = false;
    bool hasAnimationFinished = false;
};

}
