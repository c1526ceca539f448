/*
 * Plays the parts of a conversation as routines that a tutorial step awaits one after another.
 * Taps and animation events only set flags, which the routines reset and then poll. TypeLine and
 * WaitForClick share wasClicked, so they must not run at the same time. TypedText does the typing
 * effect by making the vertices of the later letters transparent.
 */
#include "tutorial/dialogue_tutorial_panel.h"

#include <algorithm>
#include <cmath>

#include "app/assets/flow_handle.h"
#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "player/character_definition.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/step_panel.h"

namespace quintara::tutorial {

using engine::NextFrame;
using engine::Routine;

void TypedText::SetShownLetters(int value) {
    shownLetters = value;
    // The label has to build its mesh again, so that ModifyMesh can apply the new count.
    if (auto* const label = Object().Get<engine::Label>()) label->SetDirty();
}

void TypedText::ModifyMesh(engine::Mesh& mesh) {
    // A letter has four vertices, so 3 letters leave the first 12 visible. The minimum keeps the
    // start inside the mesh when the count exceeds the text.
    const std::size_t shown = std::min(mesh.vertices.size(), static_cast<std::size_t>(shownLetters) * 4);
    for (auto vertex = mesh.vertices.begin() + static_cast<std::ptrdiff_t>(shown); vertex != mesh.vertices.end();) {
        (vertex++)->color.a = 0;
    }
}

void DialogueTutorialPanelScript::Describe(engine::Description<DialogueTutorialPanelScript>& d) {
    using D = DialogueTutorialPanelScript;
    d.Base<Component>()
        .Fields<&D::leftCharacter, &D::rightCharacter, &D::namePlate, &D::characterNameTxt, &D::dialogTxt,
                &D::typedText, &D::animator, &D::background, &D::shade, &D::continueHint>()
        .Call<&D::UserActionClick>("UserActionClick")
        .Call<&D::EventAnimationFinished>("EventAnimationFinished");
}

void DialogueTutorialPanelScript::OnCreated() {
    // The back button counts as a tap, so it completes or closes a line.
    core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().AddListener(
        engine::Bind<&DialogueTutorialPanelScript::UserActionClick>(this));
    background->Object().SetActive(false);
    continueHint->SetActive(false);
}

void DialogueTutorialPanelScript::SetBackground(const app::AssetReference& sprite) {
    if (!sprite.IsSet()) return;
    // Set before the load begins, so that a callback which came at once would still leave it
    // false.
    isLoadingBackground = true;
    app::LoadSpriteLater(sprite, engine::Bind(this, [this](const engine::Sprite& loaded) {
                             // Cleared even if no picture came, because the dialogue step waits
                             // for this flag and would otherwise never open the panel.
                             isLoadingBackground = false;
                             if (!loaded.picture) return;
                             background->SetSprite(loaded);
                             background->Object().SetActive(true);
                             shade->SetColor(shade->GetColor().WithAlpha(0.06f));
                         }));
}

static void SetHero(meta::AsyncHeroAnchorUI& place, const player::CharacterDefinition* character, float scale) {
    place.Object().SetActive(character != nullptr);
    if (!character) return;
    place.SetSkinUI("DialogTutorialStep", character->defaultSkin);
    // Starts from the base scale, so that the factors of successive entries do not multiply.
    place.SetScale(place.BaseScale() * scale);
}

void DialogueTutorialPanelScript::SetSpeakers(const DialogueEntry& entry) {
    SetHero(*leftCharacter, entry.leftCharacter, entry.scale);
    SetHero(*rightCharacter, entry.rightCharacter, entry.scale);
    if (const auto* const speaker = entry.Speaker()) characterNameTxt->SetKey(speaker->details.characterName);
    const float side = entry.leftCharacter ? -1.0f : 1.0f;
    // The absolute value makes the result independent of the previous side: both 120 and -120
    // become -120 for a left speaker and 120 for a right one.
    namePlate->SetAnchoredPosition({side * std::abs(namePlate->AnchoredPosition().x), 0});
    // Removes the previous entry's last line, which would otherwise show while the new speakers
    // appear.
    dialogTxt->SetText(ui::EmptyText());
}

Routine DialogueTutorialPanelScript::Animate(std::string trigger, float longest) {
    // Reset before the trigger, so that the event of an earlier animation does not end this wait.
    hasAnimationFinished = false;
    animator->SetTrigger(trigger);
    const auto& clock = engine::The<engine::Clock>();
    // The time limit lets the tutorial go on even if the animation never reports its end.
    const double end = clock.GameTime() + longest;
    while (!hasAnimationFinished && clock.GameTime() < end) co_await NextFrame();
}

Routine DialogueTutorialPanelScript::TypeLine(std::string key) {
    constexpr float stepTime = 0.05f;
    typedText->SetShownLetters(0);
    dialogTxt->SetKey(key);
    const int length = static_cast<int>(dialogTxt->TextComponent().Layout().Vertices().size() / 4);
    // Short lines advance by 4 letters a step, long ones take about 25 steps: 50 letters need 13
    // steps or 0.65 seconds, 200 letters go by 8 and need 1.25 seconds.
    const float lettersPerStep = std::max(4.0f, static_cast<float>(length) / 25);
    wasClicked = false;
    bool wasHeld = false;
    for (float shown = 0; shown < static_cast<float>(length); shown += lettersPerStep) {
        // A short tap arrives as wasClicked. A finger that is down at two successive steps also
        // completes the line, before it is lifted.
        if (wasClicked || (wasHeld && IsAnythingHeld())) break;
        wasHeld |= IsAnythingHeld();
        typedText->SetShownLetters(static_cast<int>(shown) + 1);
        co_await engine::Seconds(stepTime);
    }
    // Also needed when the loop ran to its end, since its last step may have stopped short of the
    // full length.
    typedText->SetShownLetters(length);
    co_await engine::Seconds(2 * stepTime);
}

// Waits for a new tap. The finger that has completed the line must be lifted first, so that it does not close the line,
// too.
Routine DialogueTutorialPanelScript::WaitForClick() {
    while (IsAnythingHeld()) co_await NextFrame();
    // Reset after the finger is lifted, so that a tap from the typing phase does not count as the
    // new one.
    wasClicked = false;
    continueHint->SetActive(true);
    while (!wasClicked) co_await NextFrame();
    continueHint->SetActive(false);
}

}
