/*
 * Shows a player's mana progress, previews what his current chain would add, and announces new
 * levels. The parts don't call each other: each one listens to match signals and reacts only to
 * those of the player given by `SetPlayer`. The progress bar and the preview measure against the
 * points required for the next level, and both treat the maximum level separately. The popups are
 * chosen by the level reached and list the spells that came within reach.
 */
#include "match/view/hud/mana_level_views.h"

#include <algorithm>
#include <limits>

#include "engine/scene_object.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/players/match_mana.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"
#include "match/view/grid/match_grid_projector.h"
#include "match/view/hear.h"
#include "match/view/hud/interface_parts.h"
#include "player/player_profile.h"
#include "toolbox/scene/hierarchy.h"
#include "toolbox/scene/list_access.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

void ManaLevelProgressBar::Describe(engine::Description<ManaLevelProgressBar>& d) {
    using D = ManaLevelProgressBar;
    d.Base<Component>().Fields<&D::progressBar, &D::slicePrefab, &D::sliceContainer>();
}

// Until `SetPlayer` has been called, `player` is null, so signals about an actual player are
// ignored.
void ManaLevelProgressBar::OnCreated() {
    Hear<PlayerLeveledUpSignal>(this, [](ManaLevelProgressBar* bar, const PlayerLevelUpVO& levelUp) {
        if (levelUp.player == bar->player) bar->ShowLevel();
    });
    Hear<PlayerReceivedXpSignal>(this, [](ManaLevelProgressBar* bar, const PlayerXpVO& xp) {
        if (xp.player == bar->player) bar->ShowProgress();
    });
}

// A null player leaves the bar as it was drawn last, and later signals no longer match.
void ManaLevelProgressBar::SetPlayer(QuintaraPlayer* newPlayer) {
    player = newPlayer;
    if (player) ShowLevel();
}

void ManaLevelProgressBar::ShowLevel() {
    toolbox::DestroyChildren(*sliceContainer);
    // The requirement can differ between levels, so the slices are rebuilt each time. A
    // requirement of 4 gives 4 slices.
    for (int i = 0; i < player->GetTotalRequiredXpForNextLevel(); ++i) {
        engine::Instantiate(*slicePrefab, sliceContainer.Get());
    }
    // At the maximum level the bar is set to full directly, without asking for the progress to a
    // next level.
    player->HasMaxLevel() ? progressBar->SetProgressImmediately(1) : ShowProgress();
}

void ManaLevelProgressBar::ShowProgress() {
    progressBar->SetProgress(GetService<PlayerLevelService>()->GetProgressOfNextLevel(player));
}

void ManaLevelPreviewBar::Describe(engine::Description<ManaLevelPreviewBar>& d) {
    d.Base<Component>().Fields<&ManaLevelPreviewBar::previewProgressBar, &ManaLevelPreviewBar::animator>();
}

void ManaLevelPreviewBar::OnStarted() {
    Hide();
    Hear<SpellChainUpdatedSignal>(this, [](ManaLevelPreviewBar* bar, const SpellChain& chain, EActionTypes, int) {
        if (chain.owner == bar->player) bar->Show(chain);
    });
    // New mana changes the base of the preview, so the same chain has to be calculated again.
    Hear<PlayerReceivedXpSignal>(this, &ManaLevelPreviewBar::Refresh);
    Hear<UpdateGridsSignal>(this, &ManaLevelPreviewBar::Refresh);  // the chain may have become a spell
    // Compares addresses, so the failure of another chain leaves the preview alone.
    Hear<SpellChainLockInFailedSignal>(this, [](ManaLevelPreviewBar* bar, const SpellChain& chain, int) {
        if (&chain == bar->shownChain) bar->Hide();
    });
    // Falls back to the chain that the input service now holds for the player. `Show` hides it if
    // it is invalid.
    Hear<SpellChainInterruptedSignal>(this, [](ManaLevelPreviewBar* bar, QuintaraPlayer* player) {
        if (player == bar->player) bar->Show(GetService<MatchInputService>()->GetCurrentPreviewSpellChain(player));
    });
}

// Clearing `shownChain` also turns `Refresh` into a no-op until the next `Show`.
void ManaLevelPreviewBar::Hide() {
    shownChain = nullptr;
    animator->SetBool("IsGlowing", false);
    previewProgressBar->SetProgress(0);
}

void ManaLevelPreviewBar::Refresh() {
    if (shownChain) Show(*shownChain);
}

// Validity is checked anew on each call, which is how `Refresh` removes a chain that has become
// invalid. The chain is kept by address, so it must live as long as it is previewed.
void ManaLevelPreviewBar::Show(const SpellChain& chain) {
    const bool isValid = GetService<MatchInputService>()->IsSpellChainValid(chain, false);
    if (!isValid || player->HasMaxLevel()) return Hide();
    shownChain = &chain;
    const int mana = GetService<MatchManaService>()->GetSpellMana(chain) + player->XP();
    // At least 1, which rules out a division by zero.
    const int required = std::max(player->GetTotalRequiredXpForNextLevel(), 1);
    // With 3 points, a chain worth 2 and 4 required, 5 / 4 is clamped to 1 and the bar glows. With
    // 1 point it is 3 / 4, so 0.75 without a glow.
    const float progress = std::clamp(static_cast<float>(mana) / static_cast<float>(required), 0.0f, 1.0f);
    // The exact comparison works because the clamp returns exactly 1 for everything above it.
    animator->SetBool("IsGlowing", progress == 1);
    previewProgressBar->SetProgress(progress);
}

void LevelUpPopUp::Describe(engine::Description<LevelUpPopUp>& d) {
    d.Base<Component>().Fields<&LevelUpPopUp::animator, &LevelUpPopUp::unlockedCards>();
}

// Hiding first lets the animation start from the beginning even if the popup is still visible. The
// cards are set before the trigger, so it opens with the new ones.
void LevelUpPopUp::Show(const std::vector<const SpellDefinition*>& unlockedSpells) {
    Hide();
    unlockedCards->SetCollection(unlockedSpells);
    animator->SetTrigger("Show");
}

void LevelUpPopUp::Hide() {
    animator->Play("Hidden");
    // This is the smallest positive normal float, not a negative number. The tiny step applies the
    // hidden state now, with practically no time passing.
    animator->Advance(std::numeric_limits<float>::min());
}

void LevelUpPopupProjector::Describe(engine::Description<LevelUpPopupProjector>& d) {
    d.Base<Component>().Fields<&LevelUpPopupProjector::popUps>();
}

void LevelUpPopupProjector::OnStarted() {
    Hear<PlayerLeveledUpSignal>(this, &LevelUpPopupProjector::OnPlayerLeveledUp);
    Hear<SetLevelUpAnimationEnabledSignal>(
        this, [](LevelUpPopupProjector* projector, bool isEnabled) { projector->isAnimationEnabled = isEnabled; });
}

// The spells of the player's deck that can appear from his new level on.
static std::vector<const SpellDefinition*> UnlockedSpells(const PlayerLevelUpVO& levelUp) {
    std::vector<const SpellDefinition*> spells;
    for (const auto& card : levelUp.player->PlayerProfile().Deck()) {
        const int level = card->SpellDefinition()->category->level;
        // Covers several levels gained at once: from level 2 to 4, spells of levels 3 and 4 are
        // included, but not those of level 2.
        if (level > levelUp.oldLevel && level <= levelUp.newLevel) spells.push_back(card->SpellDefinition());
    }
    return spells;
}

void LevelUpPopupProjector::OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp) {
    if (!isAnimationEnabled || levelUp.player != owner) return;
    // Comes before the check for a gain, so a level change without one still removes old popups.
    // Only one popup is visible at a time.
    for (const auto& popUp : popUps) {
        if (popUp) popUp->Hide();
    }
    if (!levelUp.IsGain()) return;
    // Without a grid projector the popup appears at the present position.
    if (const auto& grids = GetModel<GridModel>()->gridProjector) {
        engine::Vector3 center = grids->GetGrid(owner).GetTransform().Position();
        center.z = 0;
        GetTransform().SetPosition(center);
    }
    // Level 1 uses entry 0. A level without a popup shows nothing.
    if (const auto popUp = toolbox::GetSafe(popUps, owner->Level() - 1)) popUp->Show(UnlockedSpells(levelUp));
}

}
