/*
 * Shows what one player is casting, which spell is active and which casts are waiting. Match
 * signals drive the panels, and casts of other players are filtered out in the handlers. Texts and
 * icons are set once per spell, whereas the bars are moved by routines that read the models in
 * each frame and interpolate between ticks. A cast moves from the queue to the cast panel and,
 * once its effect is set, to the active spell panel.
 */
#include "match/view/hud/cast_panels.h"

#include <algorithm>

#include "engine/scene_object.h"
#include "engine/time.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_types.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/spell_details.h"
#include "match/view/hear.h"
#include "meta/progression/details_dialogs.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using engine::The;

void ShowSpellIcon(engine::Image& image, const SpellDefinition& spell) {
    const std::string& material = spell.visuals.iconMaterial;
    image.SetSprite(spell.visuals.icon);
    // Null clears the material of the spell shown before, as cells and panels are reused.
    image.SetMaterial(material.empty() ? nullptr : &The<engine::Assets>().Load<engine::Material>(material));
}

namespace {

// For interpolation between two ticks. At most 1, so that the bars wait while the match waits for the other device.
float TicksSinceLastTick() {
    const double seconds = The<engine::Clock>().GameTime() - GetModel<MatchStateModel>()->lastTickTimeStamp;
    // Half a TICK_TIME after the last tick this is 0.5, and after two it is still 1.
    return std::min(static_cast<float>(seconds / MatchTypes::TICK_TIME), 1.0f);
}

void SetBar(engine::Transform& bar, const engine::Transform& container, float share) {
    // Callers may pass shares slightly outside 0 to 1, for example the countdown during its last
    // tick.
    bar.SetWidth(std::clamp(share, 0.0f, 1.0f) * container.Size().x);
}

}

void ASpellCastPanel::Describe(engine::Description<ASpellCastPanel>& d) {
    using D = ASpellCastPanel;
    d.Base<Component>()
        .Fields<&D::animator, &D::spellNameTxt, &D::spellPowerTxt, &D::spellLevelTxt, &D::spellIcon, &D::spellPowerIcon,
                &D::additionalInfoContainer, &D::additionalInfoIcon, &D::additionalInfoTxt>();
}

void ASpellCastPanel::OnPointerClick(const engine::Pointer&) {
    // Nothing has been shown yet, so there is no spell to describe.
    if (!shownCast) return;
    ui::OpenDialog(std::make_shared<meta::SpellDetailsDialogContext>(shownCast->caster->TheCharacterDefinition(),
                                                                     *shownCast->Spell(), shownCast->SpellLevel()));
}

void ASpellCastPanel::ShowSpell(const SpellCastVO& cast) {
    const SpellDefinition& spell = *cast.Spell();
    animator->SetInteger("SpellCategory", spell.category->level);
    spellNameTxt->SetKey(spell.description->name);
    spellLevelTxt->SetKey("label_spellLevel_castPanel", cast.SpellLevel());
    ShowSpellIcon(*spellIcon, spell);
    ShowValues(cast);
}

// Separate from ShowSpell so that a changed cast can refresh its values without touching name,
// level and icon.
void ASpellCastPanel::ShowValues(const SpellCastVO& cast) {
    shownCast = &cast;
    const std::vector<SpellChainInfoValue>& values = cast.Spell()->spellChainInfo->values;
    // The first value is read without a check, so a spell needs at least one entry in its chain
    // info.
    spellPowerIcon->SetSprite(values[0].valueDefinition->icon);
    spellPowerTxt->SetText(values[0].valueProvider->GetValue(cast));
    const bool hasMore = values.size() > 1 && values[1].showDuringCast;
    additionalInfoContainer->SetActive(hasMore);
    // Otherwise the notifier of the previous spell would go on writing to the hidden text.
    if (!hasMore) return StopUpdates();
    additionalInfoIcon->SetSprite(values[1].valueDefinition->icon);
    // The cast and the provider are captured by reference and must live until StopUpdates or the
    // next ShowValues drops the notifier.
    const auto showSecondValue = [this, &cast, &provider = *values[1].valueProvider] {
        additionalInfoTxt->SetText(provider.GetValue(cast));
    };
    // Fills the text at once instead of leaving the old one until the first notification.
    showSecondValue();
    updateNotifier.emplace(player, engine::Bind(this, showSecondValue));
}

void MatchCastPanel::OnStarted() {
    Hear<SpellCastStartedSignal>(this, &MatchCastPanel::OnSpellCastStarted);
    Hear<SpellCastFinishedSignal>(this, &MatchCastPanel::OnSpellCastFinished);
    // Hands over to ActiveSpellPanel, which appears on the same signal.
    Hear<ActiveSpellEffectSetSignal>(this, [](MatchCastPanel* panel, const ActiveSpell& spell) {
        if (spell.SpellData().caster == panel->player) panel->GetAnimator().SetBool("IsCasting", false);
    });
    Hear<MatchFinishedSignal>(this, [](MatchCastPanel* panel) { panel->GetAnimator().SetBool("IsCasting", false); });
    GetModel<CastSpeedModifierModel>()->OnModifiersChanged.Add(engine::Bind<&MatchCastPanel::OnCastSpeedChanged>(this));
}

int MatchCastPanel::GetDuration(const SpellCastVO& cast) const {
    return GetModel<CastSpeedModifierModel>()->GetModifier(cast.caster, cast.castDurationTicks);
}

void MatchCastPanel::OnSpellCastStarted(SpellCastVO& cast) {
    if (cast.caster != player) return;
    // A duration below 1 means that the cast ends in its first tick. It is only remembered, in
    // case a modifier lengthens it: if 0 becomes 3, OnCastSpeedChanged shows it after all.
    if (GetDuration(cast) < 1)
        queuedSpellCast = &cast;
    else
        StartSpellCast();
}

void MatchCastPanel::OnCastSpeedChanged() {
    if (queuedSpellCast && GetDuration(*queuedSpellCast) > 0) StartSpellCast();
}

void MatchCastPanel::StartSpellCast() {
    // The model decides what is shown, not the remembered cast. If the player isn't casting, the
    // panel stays as it is.
    const SpellCastVO* const cast = GetModel<MatchCastModel>()->GetCastingSpell(player);
    if (!cast) return;
    queuedSpellCast = nullptr;
    ShowSpell(*cast);
    GetAnimator().SetBool("IsCasting", true);
}

void MatchCastPanel::OnSpellCastFinished(const SpellCastVO& cast) {
    if (cast.caster != player) return;
    StopUpdates();
    // With more casts waiting the panel stays open, so that it doesn't close and reopen between
    // two casts.
    if (!GetModel<MatchCastModel>()->HasSpellsInQeue(player)) GetAnimator().SetBool("IsCasting", false);
}

void CastBarPanel::Describe(engine::Description<CastBarPanel>& d) {
    d.Base<Component>().Fields<&CastBarPanel::castBar, &CastBarPanel::castBarContainer>();
}

void CastBarPanel::OnCreated() {
    Hear<SpellCastStartedSignal>(this, [](CastBarPanel* panel, const SpellCastVO& cast) {
        // A cast that starts while the bar is disabled is skipped here and picked up by OnEnabled.
        if (cast.caster == panel->player && panel->IsActiveAndEnabled()) panel->ShowCurrentCast();
    });
}

void CastBarPanel::OnEnabled() {
    // The component can be enabled before SetPlayer has been called.
    if (player) ShowCurrentCast();
}

void CastBarPanel::ShowCurrentCast() {
    const SpellCastVO* const cast = GetModel<MatchCastModel>()->GetCastingSpell(player);
    if (!cast) return;
    // An earlier Fill would otherwise write to the same bar.
    StopAllRoutines();
    castBar->SetWidth(0);
    StartRoutine(Fill(cast));
}

engine::Routine CastBarPanel::Fill(const SpellCastVO* cast) {
    const auto casts = GetModel<MatchCastModel>();
    const auto speed = GetModel<CastSpeedModifierModel>();
    // Ends by itself when the cast is over or another one has begun. The cast is only dereferenced
    // while the model still reports it as current.
    while (casts->GetCastingSpell(player) == cast) {
        if (!IsMatchPaused()) {
            // Read again in each frame, because modifiers can change during the cast. The minimum
            // of 1 prevents a division by zero.
            const int duration = std::max(speed->GetModifier(player, cast->castDurationTicks), 1);
            const float share = TicksSinceLastTick() / static_cast<float>(duration);
            // With a duration of 4 ticks, a progress of 0.25 and half a tick gone, the bar is at
            // 0.125 + 0.25 = 0.375.
            SetBar(*castBar, *castBarContainer, share + casts->GetRelativeCastProgress(player));
        }
        co_await engine::NextFrame();
    }
}

void ActiveSpellPanel::Describe(engine::Description<ActiveSpellPanel>& d) {
    d.Base<ASpellCastPanel>().Fields<&ActiveSpellPanel::progressBar, &ActiveSpellPanel::progressBarContainer>();
}

void ActiveSpellPanel::OnStarted() {
    // Wraps a handler without parameters so that it runs only for spells of this panel's player.
    const auto mine = [](void (ActiveSpellPanel::*handler)()) {
        return [handler](ActiveSpellPanel* panel, const ActiveSpell& spell) {
            if (spell.SpellData().caster == panel->player) (panel->*handler)();
        };
    };
    Hear<ActiveSpellEffectSetSignal>(this, &ActiveSpellPanel::Show);
    Hear<ActiveSpellEffectTimedOutSignal>(this, mine(&ActiveSpellPanel::Hide));
    Hear<ActiveSpellEffectCanceledSignal>(this, mine(&ActiveSpellPanel::Break));
    Hear<SpellCastModifiedSignal>(this, [](ActiveSpellPanel* panel, const SpellCastVO& cast) {
        const ActiveSpell* const active = panel->activeSpell;
        // The cast is matched by its entity, and the values are then taken from the active spell's
        // own data, not from the signal's cast.
        if (active && cast.spellEntity == active->SpellData().spellEntity) panel->ShowValues(active->SpellData());
    });
    Hear<MatchFinishedSignal>(this, &ActiveSpellPanel::Hide);
}

void ActiveSpellPanel::Show(ActiveSpell& spell) {
    if (spell.SpellData().caster != player) return;
    activeSpell = &spell;
    ShowSpell(spell.SpellData());
    // A trigger left over from an earlier break would otherwise play on the new spell.
    GetAnimator().ResetTrigger("Break");
    GetAnimator().SetBool("IsVisible", true);
    // Two countdowns would compete for the same bar.
    StopAllRoutines();
    StartRoutine(CountDown(spell.ActivationTick(), spell.EndTick()));
}

engine::Routine ActiveSpellPanel::CountDown(int activationTick, int endTick) {
    const auto state = GetModel<MatchStateModel>();
    // At least 1, so that a spell that ends in its activation tick doesn't cause a division by
    // zero.
    const auto duration = static_cast<float>(std::max(endTick - activationTick, 1));
    while (state->currentTick <= endTick) {
        if (!IsMatchPaused()) {
            // For a spell from tick 100 to 110, half a tick after tick 104, 4.5 ticks have elapsed
            // and the bar is at 1 - 0.45 = 0.55.
            const float elapsed = TicksSinceLastTick() + static_cast<float>(state->currentTick - activationTick);
            SetBar(*progressBar, *progressBarContainer, 1 - elapsed / duration);
        }
        co_await engine::NextFrame();
    }
}

void ActiveSpellPanel::Hide() {
    StopUpdates();
    GetAnimator().SetBool("IsVisible", false);
}

void ActiveSpellPanel::Break() {
    // Freezes the bar where the spell was broken. Hide alone leaves the countdown running.
    StopAllRoutines();
    GetAnimator().SetTrigger("Break");
    // Lets the animator take in the trigger before Hide changes IsVisible.
    GetAnimator().Advance(0);
    Hide();
}

void CastQueueCell::Describe(engine::Description<CastQueueCell>& d) {
    d.Base<Component>().Fields<&CastQueueCell::spellIcon, &CastQueueCell::animator>();
}

void CastQueueCell::OnCreated() {
    // The callback is taken out of the member before it runs, so it runs once and the cell is
    // ready for another Hide.
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Hide",
                              engine::Bind(this, [this] { std::exchange(hideCallback, nullptr)(); }));
}

void CastQueueCell::Show() {
    animator->SetBool("IsVisible", true);
    // So that the animator leaves its hidden state even if the cell is hidden again in this frame.
    animator->Advance(0);
}

void CastQueueCell::Hide(engine::Callback<> finishedCallback) {
    // Stored before the animator is told to hide, since the state event will need it.
    hideCallback = std::move(finishedCallback);
    animator->SetBool("IsVisible", false);
}

void CastQueuePanel::Describe(engine::Description<CastQueuePanel>& d) {
    using D = CastQueuePanel;
    d.Base<Component>().Fields<&D::cellPrefab, &D::padding, &D::moveDelay, &D::moveEase, &D::moveDuration>();
}

void CastQueuePanel::OnStarted() {
    constexpr int capacity = 10;
    cellPool.emplace(cellPrefab, capacity);
    cellPool->parent = &Object();
    Hear<SpellCastEnqueuedSignal>(this, &CastQueuePanel::OnSpellCastEnqueued);
    Hear<SpellCastStartedSignal>(this, &CastQueuePanel::OnSpellCastStarted);
    Hear<MatchFinishedSignal>(this, &CastQueuePanel::Clear);
}

// A cast that will start at once is not shown in the queue.
void CastQueuePanel::OnSpellCastEnqueued(SpellCastVO& cast) {
    if (cast.caster != owner) return;
    const auto casts = GetModel<MatchCastModel>();
    const bool isBusy = casts->IsCastingSpell(owner) || GetModel<ActiveSpellEffectModel>()->HasActiveSpellEffect(owner);
    // The count includes the new cast. An idle player with 1 queued cast gives 1 - 1 = 0, so
    // nothing is shown, while a busy one gives 1 and gets a cell.
    if (casts->GetQueuedSpellCount(owner) - (isBusy ? 0 : 1) < 1) return;
    CastQueueCell& cell = *cellPool->Get();
    // Anchored at the middle of the left edge, so that x is the distance from there.
    cell.GetTransform().SetAnchors({0, 0.5f}, {0, 0.5f});
    // The cell isn't in the list yet, so the size is its index: with a padding of 80, the third
    // cell is at 160.
    cell.GetTransform().SetAnchoredPosition({padding * static_cast<float>(cells.size()), 0});
    cell.SetSpell(*cast.Spell());
    cell.Show();
    cells.push_back({&cast, &cell, {}});
}

void CastQueuePanel::OnSpellCastStarted(const SpellCastVO& cast) {
    const auto started = std::ranges::find(cells, &cast, &CellEntry::cast);
    // Casts that started at once never got a cell.
    if (started == cells.end()) return;
    // Must come before the erase, which destroys the entry.
    HideCell(*started);
    // Only the cells behind the started one move up, each to the place of its new index.
    for (auto next = cells.erase(started); next != cells.end(); ++next) {
        engine::Transform& cell = next->cell->GetTransform();
        const engine::Vector2 target{padding * static_cast<float>(next - cells.begin()), 0};
        // Slides from where the cell is now, so a cell that is still moving doesn't jump.
        next->slide.Start(cell.AnchoredPosition(), target, moveDuration,
                          engine::Bind<&engine::Transform::SetAnchoredPosition>(&cell),
                          {.ease = moveEase, .delay = moveDelay});
    }
}

void CastQueuePanel::Clear() {
    for (CellEntry& entry : cells) HideCell(entry);
    cells.clear();
}

void CastQueuePanel::HideCell(CellEntry& entry) {
    // A running slide would keep moving the cell after it has gone back to the pool.
    entry.slide.Kill();
    // The cell returns to the pool only after its hide animation. It is captured by value because
    // the callers drop the entry right away.
    entry.cell->Hide(engine::Bind(this, [this, cell = entry.cell] { cellPool->Pool(cell); }));
}

}
