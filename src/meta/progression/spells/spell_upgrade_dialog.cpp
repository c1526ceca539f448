/*
 * Plays a spell upgrade as a sequence of animator states, with animationState recording the
 * current phase. Opening the dialog first fills all texts, the hero and the value widgets from the
 * upgrade result. Entering the animator's states then starts the countdown of the spell points,
 * the reveal of the values and the wait for a click. What a click does depends on the phase: it
 * skips to the level-up, skips to the final result or moves on. The state names used here must
 * match those in the animator, or the phases and the closing of the dialog are not triggered.
 */
#include "meta/progression/spells/spell_upgrade_dialog.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "core/logging/log_manager.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/progression/spells/spell_value_upgrade_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/scene/hierarchy.h"
#include "toolbox/views/progress_bar.h"
#include "ui/sound/audio_components.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using engine::Bind;
using match::SpellDefinition;
using toolbox::EAnimatorStateEventTypes;
using ui::LocalizedNumber;

void SpellUpgradeDialog::Describe(engine::Description<SpellUpgradeDialog>& d) {
    using D = SpellUpgradeDialog;
    d.Base<ADialog>()
        .Fields<&D::valueShowInterval, &D::valueWidgetsPerRow, &D::outroSkipAnimationSpeed, &D::valueLists,
                &D::valueWidgetTemplate>()
        .Fields<&D::animator, &D::spellCard, &D::spellNameTxt, &D::spellCategoryTxt, &D::oldLevelTxt, &D::newLevelTxt>()
        .Fields<&D::progressTxt, &D::heroNameTxt, &D::xpIncomeTxt, &D::progressBar, &D::categoryIcon, &D::clickArea>()
        .Fields<&D::heroAnchor, &D::audioPlayer>()
        .Call<&D::Event_TriggerAchievement>("Event_TriggerAchievement");
}

void SpellUpgradeDialog::InitializeView() {
    using D = SpellUpgradeDialog;
    using enum EAnimationStates;
    currencyBar.reset();
    banderole.reset();
    clickArea->OnClick.Add(Bind<&D::OnClick>(this));

    const auto onEntered = [this](const char* state, engine::Callback<> callback) {
        AddEventListener(*animator, EAnimatorStateEventTypes::StateEntered, state, std::move(callback));
    };
    // For phases in which the code has nothing to start: the callback only records the phase,
    // which OnClick needs to choose its reaction.
    const auto enter = [this](EAnimationStates state) { return Bind(this, [this, state] { animationState = state; }); };
    onEntered("ProgressBarAnimation", Bind<&D::OnConsumeSpellPoints>(this));
    onEntered("LevelUp", enter(LevelUp));
    onEntered("ValuePresentation", Bind<&D::OnPresentValues>(this));
    onEntered("HeroXpPresentation", enter(PresentingHeroXp));
    onEntered("WaitForClick", enter(WaitingForClick));
    onEntered("Hide", Bind<&D::OnHide>(this));
    // "Hide" has two listeners: entering it stops the sounds, leaving it closes the dialog.
    AddEventListener(*animator, EAnimatorStateEventTypes::StateLeft, "Hide", Bind<&D::OnHidden>(this));
}

void SpellUpgradeDialog::OnOpen() {
    const auto* const context = GetContext<SpellUpgradeDialogContext>();
    if (!context) {
        core::Logger<SpellUpgradeDialog>().LogWarning("No context found! Closing SpellUpgradeDialog.");
        return RequestClose();
    }
    // Must come before the first step, because the countdown and the reveal work on the points and
    // widgets prepared here.
    Setup(context->upgradeResult);
    // PlayNow changes this speed when the player skips, so each opening sets it back.
    animator->SetFloat("OutroSpeed", 1);
    TriggerNextStep();
    animationState = EAnimationStates::Intro;
}

void SpellUpgradeDialog::OnClose() {
    animationState = EAnimationStates::Hidden;
    // The dialog may close in the middle of the countdown, which would otherwise go on updating
    // the text and the bar.
    spellPointCount.Kill();
    audioPlayer->StopAll();
    heroAnchor->Clear();
    animator->Rebind();
}

void SpellUpgradeDialog::Setup(const match::SpellUpgradeResult& result) {
    const SpellDefinition& spell = *result.spell->SpellDefinition();
    const player::Hero& hero = *result.spell->owner->owner;
    spellNameTxt->SetKey(spell.description->name);
    spellCategoryTxt->SetKey(spell.category->categoryName);
    categoryIcon->SetSprite(spell.category->uiIcon);
    spellCard->SetSpell(spell);
    oldLevelTxt->SetText(LocalizedNumber(result.previousSpellLevel));
    newLevelTxt->SetText(LocalizedNumber(result.newSpellLevel));
    consumedSpellPoints = result.consumedSpellPoints;
    // Starts with a full bar: with 50 consumed points, the progress is 50 / 50 = 1.
    ShowSpellPoints(static_cast<float>(consumedSpellPoints));

    heroNameTxt->SetKey(hero.Definition().details.characterName);
    xpIncomeTxt->SetKey("label_rewardAmount", LocalizedNumber(result.earnedHeroXp));
    heroAnchor->SetSkinUI("SpellUpgradeDialog", hero.ActiveSkin().Definition(), hero.Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
    SetupValueWidgets(result);
}

void SpellUpgradeDialog::SetupValueWidgets(const match::SpellUpgradeResult& result) {
    auto entries =
        CollectValues(*result.spell->SpellDefinition()->description, result.previousSpellLevel, result.newSpellLevel);
    const std::size_t perRow = valueWidgetsPerRow;
    // With 3 widgets per row and 2 rows, 8 entries are cut to 6. If either number is 0, no entries
    // remain, so the division by perRow below is never reached.
    entries.resize(std::min(entries.size(), perRow * valueLists.size()));  // drops entries that don't fit

    valuesToShow.clear();
    for (std::size_t row = 0; row < valueLists.size(); ++row) {
        toolbox::DestroyChildren(*valueLists[row]);
        // Hides rows that stay empty. With 3 per row and 4 entries, rows 0 and 1 are active (0 <
        // 4, 3 < 4), and row 2 is not (6 < 4 fails).
        valueLists[row]->SetActive(row * perRow < entries.size());
    }
    for (const DetailEntry& entry : entries) {
        // The number of widgets created so far is also the index of the next one: with 3 per row,
        // the fourth widget goes to row 3 / 3 = 1.
        engine::SceneObject* const row = valueLists[valuesToShow.size() / perRow].Get();
        auto& widget = ui::WidgetInstantiator::Instantiate(*valueWidgetTemplate, row);
        widget.Setup(entry.icon, entry.title, entry.oldValue, entry.newValue);
        valuesToShow.emplace_back(&widget);
    }
}

// Joins two sources: first the sorted detail entries whose power differs between the two levels,
// then the upgrade details in their given order. The latter are added even if their value stays
// the same.
std::vector<SpellUpgradeDialog::DetailEntry> SpellUpgradeDialog::CollectValues(
    const match::SpellDescriptionDefinition& description, int previousLevel, int newLevel) {
    std::vector<DetailEntry> values;
    // Sorts a copy, so the shared definition keeps its order.
    std::vector<match::SpellDetailsEntry> details = description.detailEntries;
    std::ranges::stable_sort(details, std::less());
    for (const match::SpellDetailsEntry& entry : details) {
        const match::SpellDetailsCategoryDefinition* const category = entry.category;
        if (category->valueType != match::ECategoryValueTypes::LeveledPower) continue;
        // Entries that can't be parsed as a number have no power to compare and are left out.
        const auto basePower = entry.ParseNumber();
        if (!basePower) continue;
        const int oldPower = SpellDefinition::GetCalculatedPower(previousLevel, *basePower);
        const int newPower = SpellDefinition::GetCalculatedPower(newLevel, *basePower);
        if (oldPower != newPower)
            values.push_back({category->categoryIcon, category->categoryName, oldPower, newPower});
    }
    for (const match::SpellUpgradeDetailEntry& entry : description.upgradeDetails) {
        const auto powerAt = [&](int level) {
            return SpellDefinition::GetCalculatedPower(level, entry.basePower) * entry.powerMultiplier;
        };
        values.push_back({entry.icon, entry.title, powerAt(previousLevel), powerAt(newLevel)});
    }
    return values;
}

void SpellUpgradeDialog::OnConsumeSpellPoints() {
    animationState = EAnimationStates::ConsumeSpellPoints;
    // The countdown lasts as long as the state that was just entered, so both end together.
    spellPointCount.Start(static_cast<float>(consumedSpellPoints), 0, animator->CurrentStateLength(),
                          Bind<&SpellUpgradeDialog::ShowSpellPoints>(this), {.ease = engine::Ease::Linear});
}

void SpellUpgradeDialog::ShowSpellPoints(float points) {
    // The text shows rounded points while the bar uses the exact value and moves smoothly. With 20
    // consumed points and 12.4 left, the text gets 12 and 20, and the bar 0.62.
    progressTxt->SetKey("label_spellPointProgress_spellUpgrade", static_cast<int>(std::nearbyint(points)),
                        consumedSpellPoints);
    // The lower limit of 1 avoids dividing by zero when the upgrade consumed no points.
    progressBar->SetProgress(points / static_cast<float>(std::max(consumedSpellPoints, 1)));
}

void SpellUpgradeDialog::OnPresentValues() {
    animationState = EAnimationStates::PresentingValues;
    // Without widgets there is no last one to report that it is done, so the sequence has to be
    // moved on here.
    if (valuesToShow.empty()) return TriggerNextStep();
    StartRoutine(RevealValues());
}

// Pauses only between widgets, so three values take two intervals. Only the last widget gets the
// callback that moves the sequence on.
engine::Routine SpellUpgradeDialog::RevealValues() {
    for (std::size_t i = 0; i < valuesToShow.size(); ++i) {
        if (i > 0) co_await engine::Seconds(valueShowInterval);
        const bool isLast = i + 1 == valuesToShow.size();
        valuesToShow[i]->Show(isLast ? Bind<&SpellUpgradeDialog::TriggerNextStep>(this) : engine::Callback<>());
    }
}

void SpellUpgradeDialog::OnHide() {
    animationState = EAnimationStates::Hiding;
    audioPlayer->StopAll();
}

void SpellUpgradeDialog::OnHidden() {
    // OnClose rebinds the animator, so this guard keeps a late event from requesting another
    // close.
    if (!IsOpen()) return;
    animationState = EAnimationStates::Hidden;
    RequestClose();
}

// Skipping has two stages: a click before the level-up still lets the player see it, and only a
// click from then on jumps to the result.
void SpellUpgradeDialog::OnClick() {
    switch (animationState) {
        case EAnimationStates::Intro:
        case EAnimationStates::ConsumeSpellPoints:
            return SkipToLevelUp();
        case EAnimationStates::LevelUp:
        case EAnimationStates::PresentingValues:
        case EAnimationStates::PresentingHeroXp:
            return SkipToResult();
        case EAnimationStates::WaitingForClick:
            return TriggerNextStep();
        case EAnimationStates::Hidden:
        case EAnimationStates::Hiding:
            return;
    }
}

void SpellUpgradeDialog::SkipToLevelUp() { PlayNow("LevelUp"); }

void SpellUpgradeDialog::SkipToResult() {
    // Comes first because it stops RevealValues, which could otherwise start the animation of a
    // widget that is already shown in full.
    PlayNow("WaitForClick");
    for (const auto& value : valuesToShow) value->ShowInstant();
    Event_TriggerAchievement();
}

void SpellUpgradeDialog::PlayNow(const char* state) {
    StopAllRoutines();
    // The countdown has to end before the points are set to 0, or its next update would overwrite
    // them.
    spellPointCount.Kill();
    ShowSpellPoints(0);
    audioPlayer->StopAll();
    animator->SetFloat("OutroSpeed", outroSkipAnimationSpeed);
    // A trigger that is still pending could move the animator straight out of the state it is
    // about to jump to.
    animator->ResetTrigger("NextStep");
    animator->Play(state);
    // Advancing by zero time applies the jump now instead of with the animator's next update.
    animator->Advance(0);
}

// Achievements for upgrades are held back until the player has seen the upgrade.
void SpellUpgradeDialog::Event_TriggerAchievement() {
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        {player::EPlayerStatTypes::SpellLevelReached, player::EPlayerStatTypes::SpellUpgraded});
}

}
