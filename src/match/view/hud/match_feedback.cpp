/*
 * Turns signals of the match into brief effects: numbers for damage and healing, praise for
 * blocks, misses, casting visuals, combo texts and shaking. Most components listen for signals,
 * filter them by player and then start an animation or take an instance from a pool. Pooled
 * objects have to be given back: the numbers after a fixed time, the casting visuals when the cast
 * or their last animation ends. `TextFeedbackPanel` also remembers the last level-up, so that its
 * texts don't compete with that popup.
 */
#include "match/view/hud/match_feedback.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/pools/template_pool.h"
#include "engine/time.h"
#include "match/effects/damage.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_signals.h"
#include "match/engine/spell_chain.h"
#include "match/players/mana_definition.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/view/effects/visual_effect.h"
#include "match/view/hear.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::The;

// A minimal step makes the animator apply its new parameters.
constexpr float smallestStep = std::numeric_limits<float>::min();

void TextPopUp::Describe(engine::Description<TextPopUp>& d) { d.Base<Component>().Fields<&TextPopUp::labelTxt>(); }

void TextPopUp::SetStatusText(ui::SharedText text, engine::Color color) {
    labelTxt->TextComponent().SetColor(color);
    labelTxt->SetText(std::move(text));
}

void HitPointFeedbackController::Describe(engine::Description<HitPointFeedbackController>& d) {
    using D = HitPointFeedbackController;
    d.Base<Component>()
        .Fields<&D::popUpPrefab, &D::poolSize, &D::effectLifeTime, &D::positiveColor, &D::negativeColor>();
}

void HitPointFeedbackController::OnCreated() {
    // The anchors must be collected before the pool is filled. The pool has this object as its
    // parent, so its popups could otherwise be taken for anchors.
    for (const auto& child : Object().Children()) anchors.push_back(&child->GetTransform());
    pool.emplace(popUpPrefab, poolSize);
    pool->parent = &Object();
    pool->FillPool(poolSize);
    Hear<PlayerReceivedDamageSignal>(this, [](HitPointFeedbackController* view, const DamageResult& damage) {
        // A hit that was blocked completely applies no damage and shows no number here.
        if (damage.target == view->player && damage.appliedDamage > 0) {
            view->StartRoutine(view->Show(-damage.appliedDamage));
        }
    });
    Hear<PlayerReceivedHealSignal>(this, [](HitPointFeedbackController* view, const PlayerHealVO& heal) {
        if (heal.player == view->player && heal.actualPower > 0) view->StartRoutine(view->Show(heal.actualPower));
    });
}

// Each call runs as its own routine with its own popup, so several numbers can be visible at once.
// Damage arrives negated: 7 points of damage are passed as -7 and get the negative color.
engine::Routine HitPointFeedbackController::Show(int value) {
    const engine::Ref<TextPopUp> popUp = pool->Get();
    popUp->GetTransform().SetPosition(ChoosePosition());
    popUp->SetStatusText(ui::LocalizedNumber(value, true), value < 1 ? negativeColor : positiveColor);
    co_await engine::Seconds(effectLifeTime);
    // Gives the popup back for later numbers. It must not be touched after this.
    pool->Pool(popUp);
}

// Takes the anchors in turn, so that several numbers at the same time don't cover each other.
engine::Vector3 HitPointFeedbackController::ChoosePosition() {
    // Also keeps the modulo below from dividing by zero.
    if (anchors.empty()) return GetTransform().Position();
    // With 3 anchors the order is 0, 1, 2, 0 and so on. Damage and healing share the counter.
    return anchors[nextAnchor++ % anchors.size()]->Position();
}

void BlockFeedbackPopUp::Describe(engine::Description<BlockFeedbackPopUp>& d) {
    d.Base<Component>().Fields<&BlockFeedbackPopUp::animator, &BlockFeedbackPopUp::txt>();
}

void BlockFeedbackPopUp::Show(engine::Color textColor) {
    Object().SetSiblingIndex(std::numeric_limits<int>::max());  // moves it in front of its siblings
    txt->SetColor(textColor);
    animator->SetTrigger("Show");
}

void BlockFeedbackController::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::blockPercentage>("BlockPercentage").Field<&Entry::visuals>("Visuals");
}

void BlockFeedbackController::Describe(engine::Description<BlockFeedbackController>& d) {
    d.Base<Component>().Fields<&BlockFeedbackController::hpEntries, &BlockFeedbackController::maxHpEntries>();
}

void BlockFeedbackController::OnStarted() {
    for (auto* entries : {&hpEntries, &maxHpEntries}) {
        // Replaces the reference to the template with an instance below this object, so the loop
        // needs the entries by reference. From here on, `visuals` is what gets shown.
        for (Entry& entry : *entries) entry.visuals = &engine::Instantiate(*entry.visuals, &Object());
        // `OnSpellBlocked` takes the first entry that matches, so the highest percentage must come
        // first. Entries with equal percentages keep their given order.
        std::ranges::stable_sort(*entries, std::greater(), &Entry::blockPercentage);
    }
    Hear<SpellBlockedSignal>(this, &BlockFeedbackController::OnSpellBlocked);
}

void BlockFeedbackController::OnSpellBlocked(const DamageBlockVO& block) {
    if (block.damageVo.target != player || !block.IsBlockedCompletely()) return;
    // The popup takes its color from the player's active spell, so without one there is no praise.
    const ActiveSpell* const activeSpell = GetModel<ActiveSpellEffectModel>()->GetActiveEffect(player);
    if (!activeSpell) return;
    const auto find = [&](const std::vector<Entry>& entries, int hitPoints) -> BlockFeedbackPopUp* {
        // The blocked damage as a share of the hit points. For 30 blocked at 60 hit points it is
        // 0.5; with entries at 0.75 and 0.4, the one at 0.4 is chosen. The minimum of 1 avoids a
        // division by zero.
        const float share = static_cast<float>(block.blockedDamage) / static_cast<float>(std::max(hitPoints, 1));
        const auto found = std::ranges::find_if(entries, [&](const Entry& e) { return share >= e.blockPercentage; });
        return found == entries.end() ? nullptr : found->visuals.Get();
    };
    auto* popUp = find(hpEntries, player->Hitpoints());
    // The maximum counts only if no entry for the current hit points was reached.
    if (!popUp) popUp = find(maxHpEntries, player->MaxHitpoints());
    if (popUp) popUp->Show(activeSpell->SpellData().Spell()->manaType->manaColor);
}

void MissFeedbackController::Describe(engine::Description<MissFeedbackController>& d) {
    d.Base<Component>().Fields<&MissFeedbackController::effectTemplate>();
}

void MissFeedbackController::OnStarted() {
    // Prepares the pool ahead of the first miss.
    core::TemplatePool::InitializePool(effectTemplate->Object(), 2, 1);
    Hear<SpellMissedSignal>(this,
                            [](MissFeedbackController* view, const SpellCastTargetVO& target, const SpellDefinition&) {
                                // Filters by the target, not by the caster. The spell itself is
                                // ignored, so each miss looks the same.
                                if (target.player != view->player) return;
                                VisualEffect& effect = VisualEffect::Make(*view->effectTemplate);
                                PlaceAt(effect, &view->Object(), true);
                                effect.StartEffect(true);
                            });
}

void CastEffectVisualizer::Describe(engine::Description<CastEffectVisualizer>& d) {
    using D = CastEffectVisualizer;
    d.Base<Component>().Fields<&D::animator, &D::animatorEventListener, &D::castingAudio>();
}

void CastEffectVisualizer::OnStarted() {
    // Without a listener, `FinishCasting` returns the object to the pool itself. With one, the
    // return waits for the event, so that the closing animation can play out.
    if (!animatorEventListener) return;
    animatorEventListener->EventSignal().AddListener(
        engine::Bind(this, [this] { core::TemplatePool::Pool(&Object()); }));
}

void CastEffectVisualizer::StartCasting() {
    if (animator) animator->SetBool("IsCasting", true);
    // The animation has already started at this point, so a visualizer without audio still works.
    if (!castingAudio.audioProvider) return;
    castingAudioHandle = GetService<ui::AudioPlayerService>()->PlaySound(castingAudio.audioProvider->GetAudioClip(),
                                                                         castingAudio.repeat);
}

void CastEffectVisualizer::FinishCasting() {
    if (animator) animator->SetBool("IsCasting", false);
    // Only a repeating sound has to be stopped; any other is left to run out. The handle is
    // cleared because the pooled object will be used again.
    if (castingAudio.repeat) GetService<ui::AudioPlayerService>()->StopSound(std::exchange(castingAudioHandle, {}));
    if (!animatorEventListener) core::TemplatePool::Pool(&Object());
}

void CastEffectVisualizerController::OnCreated() {
    Hear<SpellCastStartedSignal>(this, &CastEffectVisualizerController::OnSpellCastStarted);
    Hear<SpellCastFinishedSignal>(this, [](CastEffectVisualizerController* view, const SpellCastVO& cast) {
        if (cast.caster == view->owner) view->FinishCasting();
    });
    // Ends a cast that is still running when the match is over.
    Hear<MatchFinishedSignal>(this, &CastEffectVisualizerController::FinishCasting);
}

void CastEffectVisualizerController::OnSpellCastStarted(const SpellCastVO& cast) {
    if (cast.caster != owner) return;
    const app::AssetReference& visuals = GetService<SpellEffectService>()->GetCastVisualizer(cast.Spell(), owner);
    // Without a visualizer for this spell, the cast is simply not shown.
    if (!visuals.IsSet()) return;
    const auto& original = The<engine::Assets>().LoadTemplate(visuals.RuntimeKey());
    // The pool is keyed by the loaded template, so further casts with the same visuals can reuse
    // its instances.
    engine::SceneObject& instance = *core::TemplatePool::Get(&original);
    instance.SetParent(&Object(), false);
    activeVisualizer = instance.Get<CastEffectVisualizer>();
    activeVisualizer->StartCasting();
}

void CastEffectVisualizerController::FinishCasting() {
    // The reference is emptied before the call. A second call, such as the end of the match after
    // a finished cast, therefore does nothing and can't pool the object twice.
    if (const auto visualizer = std::exchange(activeVisualizer, nullptr)) visualizer->FinishCasting();
}

void TextFeedbackPanel::Describe(engine::Description<TextFeedbackPanel>& d) {
    using D = TextFeedbackPanel;
    d.Base<Component>()
        .Field<&D::comboPanels>("ComboPanels")
        .Fields<&D::minLevelUpBlockTime, &D::maxLevelUpBlockTime>();
}

void TextFeedbackPanel::OnStarted() {
    Hear<PlayerLeveledUpSignal>(this, [](TextFeedbackPanel* panel, const PlayerLevelUpVO& levelUp) {
        const bool showsPopUp = levelUp.player->IsLocalPlayer() && levelUp.IsGain();
        // Only the time is stored here. `ShowCombo` compares it later.
        if (showsPopUp) panel->trackedLevelupTime = The<engine::Clock>().GameTime();
    });
    Hear<SpellChainLockedInSignal>(this, [](TextFeedbackPanel* panel, const SpellChain& chain) {
        if (chain.owner->IsLocalPlayer()) panel->StartRoutine(panel->ShowCombo(chain.ChainLength()));
    });
}

engine::Routine TextFeedbackPanel::ShowCombo(int chainLength) {
    // A level-up that is signalled during this wait is already recorded when the time is compared
    // below.
    co_await engine::Seconds(0.1f);
    const double sinceLevelUp = The<engine::Clock>().GameTime() - trackedLevelupTime;
    // Both limits are included. With limits of 0 and 2, a level-up 0.05 seconds ago suppresses the
    // text, and one 3 seconds ago doesn't. The initial value of -1000 keeps the first chains of a
    // match clear of any limit of ordinary size.
    if (sinceLevelUp >= minLevelUpBlockTime && sinceLevelUp <= maxLevelUpBlockTime) co_return;
    const int panelCount = static_cast<int>(comboPanels.size());
    for (int i = panelCount - 1; i >= 0; --i) {
        // Panel i stands for length i + 1. With 3 panels, a chain of 5 is capped to 3 and
        // activates index 2; the others are switched off.
        if (comboPanels[i]) comboPanels[i]->SetActive(i + 1 == std::min(chainLength, panelCount));
    }
    auto* const animator = Object().Get<engine::Animator>();
    // The animator gets the full length, not the capped one.
    animator->SetInteger("Combo", chainLength);
    animator->SetTrigger("Show");
}

void InvalidCastStartHintWidget::Describe(engine::Description<InvalidCastStartHintWidget>& d) {
    d.Base<Component>().Fields<&InvalidCastStartHintWidget::animator>();
}

void InvalidCastStartHintWidget::Show(engine::Vector3 position) {
    GetTransform().SetPosition(position);
    // A trigger left over from an earlier `Hide` would otherwise close the hint as soon as it
    // appears.
    animator->ResetTrigger("Hide");
    animator->Play("Show");
}

void DamageAnimator::Describe(engine::Description<DamageAnimator>& d) {
    using D = DamageAnimator;
    d.Base<Component>()
        .Field<&D::reactToLocalPlayer>("ReactToLocalPlayer")
        .Field<&D::reactToOpponent>("ReactToOpponent")
        .Fields<&D::minDamage>();
}

void DamageAnimator::OnCreated() {
    Hear<PlayerReceivedDamageSignal>(this, [](DamageAnimator* view, const DamageResult& damage) {
        view->React(*damage.target, damage.normalizedPercentualDamage);
    });
    // A block counts as 0 percent, so it causes a reaction only if `minDamage` is 0 or less.
    Hear<SpellBlockedSignal>(
        this, [](DamageAnimator* view, const DamageBlockVO& block) { view->React(*block.damageVo.target, 0); });
}

void DamageAnimator::React(const QuintaraPlayer& target, float normalizedDamage) {
    // The signals still arrive while the component is inactive or disabled, so this is checked
    // here.
    if (!IsActiveAndEnabled() || !(target.IsLocalPlayer() ? reactToLocalPlayer : reactToOpponent)) return;
    // From a share to whole percent: 0.256 becomes 26. In the default rounding mode a half goes to
    // the even number, so 0.125 becomes 12.
    const int damage = static_cast<int>(std::nearbyint(normalizedDamage * 100));
    if (damage < minDamage) return;
    for (auto* animator : Object().GetAllBelow<engine::Animator>(false)) {
        animator->SetInteger("Damage", damage);
        // Applies the new damage value before the trigger is set, so the animation that follows
        // already uses it.
        animator->Advance(smallestStep);
        animator->SetTrigger("DamageTaken");
    }
}

}
