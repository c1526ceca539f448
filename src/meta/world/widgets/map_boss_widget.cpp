/*
 * Shows an area's boss with his level, hit points and state. The widget passes each state to its
 * own animator and, if present, to the surrounding figure, whose animator then calls back on
 * entering a state to choose the skeleton's clip. SetBoss has to come before SetBossDamage, which
 * scales its share by the hit points stored there.
 */
#include "meta/world/widgets/map_boss_widget.h"

#include "core/common/fraction.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "meta/world/widgets/map_hero.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void MapBossVisuals::Describe(engine::Description<MapBossVisuals>& d) {
    using D = MapBossVisuals;
    d.Base<Component>().Fields<&D::animator, &D::transitionDuration, &D::skeletonAnimation>();
}

void MapBossVisuals::OnCreated() {
    // The enum has three values but the animator four states: "Finish" plays the "done" clip at
    // normal speed, while "Finished" uses speed 0 and so holds it still.
    const std::pair<std::string_view, engine::Callback<>> listeners[] = {
        {"Locked", engine::Bind<&MapBossVisuals::OnEnterLockedState>(this)},
        {"Active", engine::Bind<&MapBossVisuals::OnEnterActiveState>(this)},
        {"Finish", engine::Bind<&MapBossVisuals::OnEnterFinishState>(this)},
        {"Finished", engine::Bind<&MapBossVisuals::OnEnterFinishedState>(this)},
    };
    for (const auto& [state, listener] : listeners) {
        toolbox::AddEventListener(*animator->GetAnimator(), toolbox::EAnimatorStateEventTypes::StateEntered, state,
                                  listener);
    }
}

void MapBossVisuals::SetState(EMapBossStates state, bool instant) {
    // Stored before the animator is touched, because the clip starts later, in the listener for
    // the entered state, and PlayAnimation reads the flag there to drop the fade.
    isInstant = instant;
    animator->SetTrigger("ForceState");
    animator->SetInteger("State", static_cast<int>(state));
}

void MapBossVisuals::PlayAnimation(std::string_view animationName, float speed) {
    skeletonAnimation->SetFade(isInstant ? 0 : transitionDuration);
    skeletonAnimation->Play(animationName, true, 0, speed);
}

void MapBossWidget::Describe(engine::Description<MapBossWidget>& d) {
    using D = MapBossWidget;
    d.Base<AWidget>()
        .Fields<&D::heroAnchor, &D::animator, &D::bossNameTxt, &D::bossLevelText, &D::hitpointsTxt, &D::hitpointsBar>()
        .OptionalFields<&D::bossVisuals>();
}

void MapBossWidget::SetBoss(const match::BotDefinition& boss) {
    // The level follows from the boss's Elo and feeds both the hit points and the label, so the
    // two agree.
    const int level = core::GlobalContext::GetService<match::BotDefintionService>()->GetPowerLevelByElo(boss.elo, true);
    const player::CharacterDefinition& character = *boss.botCharacter;
    maxHitpoints = character.GetHealthPoints(static_cast<float>(level));
    bossNameTxt->SetKey(character.details.characterName);
    bossLevelText->SetKey("label_level_levelWidget", level);
    ShowMapHero(*heroAnchor, "MapBossWidget", GetBossSkin(boss), character.defaultSkin);
}

void MapBossWidget::SetBossDamage(float bossDamage) {
    const auto whole = static_cast<float>(maxHitpoints);
    // Rounded once for both text and bar. With 1001 hit points and a damage of 0.25, 750.75
    // becomes 751. A damage above 1 is clamped and leaves 0.
    const float remaining = std::nearbyint((1 - engine::Clamp01(bossDamage)) * whole);
    hitpointsTxt->SetText(ui::LocalizedNumber(static_cast<int>(remaining)));
    hitpointsBar->SetProgress(core::Fraction(remaining, whole));
}

void MapBossWidget::SetState(EMapBossStates value, bool instant) {
    bossState = value;
    animator->SetInteger("State", static_cast<int>(value));
    if (bossVisuals) bossVisuals->SetState(value, instant);
    // Only a boss who can be fought is animated, so that the map otherwise needs no redrawing.
    heroAnchor->SetAnimated(value == EMapBossStates::Active);
    if (!instant) return;
    // Jumps to the state by its enum name, so the animator's states must be named like the enum's
    // values. Advancing by 0 then applies the pose without letting time pass.
    animator->Play(engine::EnumName(value));
    animator->Advance(0);
}

void MapBossWidget::Clear() { heroAnchor->Clear(); }

}
