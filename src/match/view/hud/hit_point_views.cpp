/*
 * Shows hit points, level and name of both players. IngameUIController hands each side its player,
 * the projector passes him to the views below, and from then on the views refresh themselves on
 * match signals, ignoring those about the other player. Hit points flow from the panel to a
 * Healthbar, which animates the change. A level-up passes through the animator first, whose state
 * events decide when the permanent icon changes.
 */
#include "match/view/hud/hit_point_views.h"

#include "engine/scene_object.h"
#include "match/effects/damage.h"
#include "match/engine/match_signals.h"
#include "match/players/player_model.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_database_service.h"
#include "match/view/hear.h"
#include "player/player_profile.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using toolbox::EAnimatorStateEventTypes;

void Healthbar::Describe(engine::Description<Healthbar>& d) {
    using D = Healthbar;
    d.Base<Component>()
        .Fields<&D::valueBar, &D::positivePreview, &D::negativePreview, &D::interpolationDelay,
                &D::interpolationDuration, &D::interpolationEase>();
}

// The running animation is killed first, since it would otherwise go on and overwrite the fill
// amounts set here.
void Healthbar::SetPercentage(float percentage) {
    animation.Kill();
    targetPercentage = percentage;
    valueBar->SetFillAmount(percentage);
    positivePreview->SetFillAmount(0);
    negativePreview->SetFillAmount(0);
}

// For a loss from 0.8 to 0.5 the value bar drops to 0.5 at once, while the negative preview stays
// at 0.8 for the delay and then shrinks to 0.5. For a gain from 0.5 to 0.8 the positive preview
// shows 0.8 at once and the value bar grows up to it after the delay.
void Healthbar::AnimatePercentage(float percentage) {
    // Also lets a running animation go on undisturbed when a signal brings no new share.
    if (percentage == targetPercentage) return;
    const bool wasRising = std::exchange(isRising, percentage > targetPercentage);
    engine::Image& moving = isRising ? *valueBar : *negativePreview;
    float from = targetPercentage, delay = interpolationDelay;
    if (animation.IsPlaying() && wasRising == isRising) {  // continues from the current position
        // If a second loss to 0.3 arrives when the negative preview has shrunk from 0.8 to 0.6, it
        // goes on from 0.6 without another delay. If the first delay is still running, the delay
        // starts over. The position must be read before SetPercentage resets the images.
        from = moving.FillAmount();
        if (hasBegun) delay = 0;
    }
    // Replaces targetPercentage and clears both previews, so `from` has to be taken before it and
    // the fill amounts for the animation set after it.
    SetPercentage(percentage);
    if (isRising) positivePreview->SetFillAmount(percentage);
    moving.SetFillAmount(from);
    hasBegun = false;
    animation.Start(
        from, percentage, interpolationDuration, engine::Bind<&engine::Image::SetFillAmount>(&moving),
        {.ease = interpolationEase, .delay = delay, .onBegan = engine::Bind(this, [this] { hasBegun = true; })});
}

void CharacterHitpointsPanel::Describe(engine::Description<CharacterHitpointsPanel>& d) {
    using D = CharacterHitpointsPanel;
    d.Base<Component>().Fields<&D::hitPointsBar, &D::hitPointsTxt, &D::animator>();
}

void CharacterHitpointsPanel::OnCreated() {
    const auto refresh = [](CharacterHitpointsPanel* panel, const QuintaraPlayer* changed) {
        if (changed == panel->player) panel->UpdateUI(false);
    };
    Hear<PlayerHitpointsChangedSignal>(
        this, [refresh](auto* panel, QuintaraPlayer* changed, int, int) { refresh(panel, changed); });
    Hear<PlayerMaxHpChangedSignal>(this,
                                   [refresh](auto* panel, QuintaraPlayer* changed, int) { refresh(panel, changed); });
    // Sudden death concerns both players, so there is no check of the player, and the bar jumps
    // instead of animating.
    Hear<SuddenDeathModeStartedSignal>(this, [](CharacterHitpointsPanel* panel) { panel->UpdateUI(true); });
}

void CharacterHitpointsPanel::SetPlayer(QuintaraPlayer* newPlayer) {
    player = newPlayer;
    UpdateUI(true);
}

void CharacterHitpointsPanel::UpdateUI(bool isInstant) {
    // Signals can arrive before SetPlayer has been called.
    if (!player || !IsActiveAndEnabled()) return;
    const int hitPoints = player->Hitpoints();
    // The lower bound of 1 prevents a division by zero. 30 of 40 hit points give 0.75.
    const float share = static_cast<float>(hitPoints) / static_cast<float>(std::max(player->MaxHitpoints(), 1));
    isInstant ? hitPointsBar->SetPercentage(share) : hitPointsBar->AnimatePercentage(share);
    // Compares with the maximum at the start, so later changes of the maximum do not move the
    // limit. The division drops the remainder: with 42 the limit is 8, and the warning begins at
    // 7.
    animator->SetBool("IsInDanger", hitPoints < player->StartMaxHitPoints() / 5);
    const auto damage = core::GlobalContext::GetModel<MatchDamageModel>();
    if (hitPoints < 1 && damage->IsPlayerImmortal(player))
        hitPointsTxt->SetKey("label_immortal_characterHitPointsPanel");
    else
        hitPointsTxt->SetText(ui::LocalizedNumber(hitPoints));
}

void ManaLevelPanel::Describe(engine::Description<ManaLevelPanel>& d) {
    d.Base<Component>().Fields<&ManaLevelPanel::levelIcon, &ManaLevelPanel::iconSocket>();
}

void ManaLevelPanel::SetLevel(int level) { ShowLevel(level, *levelIcon, *iconSocket); }

// Static, so that CharacterInformationPanel can fill the icons of its level-up animation in the
// same way.
void ManaLevelPanel::ShowLevel(int level, engine::Image& icon, engine::Image& socket) {
    const SpellCategoryDefinition* const category = GetService<SpellDatabaseService>()->GetSpellCategory(level);
    const auto show = [](engine::Image& image, const engine::Sprite& sprite) {
        image.SetSprite(sprite);
        // An image without a picture is disabled. An unknown level gives empty sprites and so
        // hides both images.
        image.SetEnabled(sprite.picture != nullptr);
    };
    show(icon, category ? category->cardIcon : engine::Sprite());
    show(socket, category ? category->uiRaritySocket : engine::Sprite());
}

void CharacterInformationPanel::Describe(engine::Description<CharacterInformationPanel>& d) {
    using D = CharacterInformationPanel;
    d.Base<Component>()
        .Fields<&D::animator, &D::manaLevelPanel, &D::newLevelIcon, &D::newLevelSocket, &D::playerNameTxt,
                &D::opponentNameTxt>();
}

void CharacterInformationPanel::OnStarted() {
    Hear<MatchStartedSignal>(this, [](auto* panel) { panel->animator->SetBool("IsVisible", true); });
    Hear<MatchFinishedSignal>(this, &CharacterInformationPanel::OnMatchFinished);
    Hear<PlayerLeveledUpSignal>(this, &CharacterInformationPanel::OnPlayerLeveledUp);
    // The parameter is cleared as soon as the state is entered, so that one level-up does not
    // start the animation again.
    toolbox::AddEventListener(*animator, EAnimatorStateEventTypes::StateEntered, "LevelUp",
                              engine::Bind(this, [this] { animator->SetBool("LevelUp", false); }));
    // Reads the level when the animation ends, so after several quick level-ups the icon shows the
    // latest one.
    toolbox::AddEventListener(*animator, EAnimatorStateEventTypes::StateLeft, "LevelUp",
                              engine::Bind(this, [this] { manaLevelPanel->SetLevel(player->Level()); }));
}

void CharacterInformationPanel::SetPlayer(QuintaraPlayer* newPlayer) {
    player = newPlayer;
    if (!player) return;
    manaLevelPanel->SetLevel(player->Level());
    const bool isLocal = player->IsLocalPlayer();
    (isLocal ? playerNameTxt : opponentNameTxt)->SetText(ui::PlayerText(player->PlayerProfile().PlayerName()));
    // Both sides have two name texts, and only the one that fits the player stays active.
    playerNameTxt->Object().SetActive(isLocal);
    opponentNameTxt->Object().SetActive(!isLocal);
}

void CharacterInformationPanel::OnMatchFinished(const MatchResultVO& result) {
    // The winner's panel stays visible; the other one disappears, and a pending level-up is
    // cancelled.
    if (result.winner == player) return;
    animator->SetBool("IsVisible", false);
    animator->SetBool("LevelUp", false);
}

void CharacterInformationPanel::OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp) {
    if (levelUp.player != player) return;
    // Fills only the icons of the animation. The permanent one keeps the old level until the state
    // is left.
    ManaLevelPanel::ShowLevel(levelUp.newLevel, *newLevelIcon, *newLevelSocket);
    animator->SetBool("LevelUp", true);
}

void CharacterIngameUIProjector::Describe(engine::Description<CharacterIngameUIProjector>& d) {
    d.Base<Component>().Fields<&CharacterIngameUIProjector::emoteAnchor, &CharacterIngameUIProjector::numberAnchor>();
}

void CharacterIngameUIProjector::SetPlayer(QuintaraPlayer* player) {
    for (IPlayerView* view : Object().GetAllBelow<IPlayerView>()) view->SetPlayer(player);
}

void IngameUIController::Describe(engine::Description<IngameUIController>& d) {
    d.Base<Component>().Fields<&IngameUIController::playerUI, &IngameUIController::opponentUI>();
}

void IngameUIController::OnStarted() {
    const auto players = GetService<PlayerService>();
    playerUI->SetPlayer(players->GetLocalPlayer());
    opponentUI->SetPlayer(players->GetOpponentOfLocalPlayer());
}

}
