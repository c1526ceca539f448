#pragma once

#include <optional>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/input/pointer.h"
#include "match/view/hud/cast_update_notifier.h"
#include "match/view/hud/player_view.h"
#include "toolbox/layout/component_pool.h"
#include "ui/localization/localized_text_component.h"

// The current and the queued casts of one player.
namespace quintara::match {

class ActiveSpell;
class SpellDefinition;
struct SpellCastVO;

void ShowSpellIcon(engine::Image& image, const SpellDefinition& spell);

// Shows a spell with its name, level and values. The second value is updated continuously. A tap opens the spell's
// description.
class ASpellCastPanel : public engine::Component, public IPlayerView, public engine::IPointerClick {
public:
    static void Describe(engine::Description<ASpellCastPanel>& d);
    void SetPlayer(QuintaraPlayer* newPlayer) override { player = newPlayer; }
    void OnPointerClick(const engine::Pointer&) override;

protected:
    void ShowSpell(const SpellCastVO& cast);
    void ShowValues(const SpellCastVO& cast);
    void StopUpdates() { updateNotifier.reset(); }
    engine::Animator& GetAnimator() const { return *animator; }

    QuintaraPlayer* player = nullptr;

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt, spellPowerTxt, spellLevelTxt, additionalInfoTxt;
    engine::Ref<engine::Image> spellIcon, spellPowerIcon, additionalInfoIcon;
    engine::Ref<engine::SceneObject> additionalInfoContainer;

    std::optional<SpellCastUpdateNotifier> updateNotifier;  // set while the second value is updated
    const SpellCastVO* shownCast = nullptr;
};

// Shows the current cast. A cast that ends in the tick in which it starts is only shown if a modifier slows it down.
class MatchCastPanel : public engine::WithoutFields<MatchCastPanel, ASpellCastPanel> {
protected:
    void OnStarted() override;

private:
    int GetDuration(const SpellCastVO& cast) const;
    void StartSpellCast();
    void OnSpellCastStarted(SpellCastVO& cast);
    void OnSpellCastFinished(const SpellCastVO& cast);
    void OnCastSpeedChanged();

    const SpellCastVO* queuedSpellCast = nullptr;
};

// A progress bar of the current cast.
class CastBarPanel : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<CastBarPanel>& d);
    void SetPlayer(QuintaraPlayer* newPlayer) override { player = newPlayer; }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void ShowCurrentCast();
    engine::Routine Fill(const SpellCastVO* cast);

    engine::Ref<engine::Transform> castBar, castBarContainer;
    QuintaraPlayer* player = nullptr;
};

// Shows the active spell of a player, with a bar for the remaining time.
class ActiveSpellPanel : public ASpellCastPanel {
public:
    static void Describe(engine::Description<ActiveSpellPanel>& d);

protected:
    void OnStarted() override;

private:
    void Show(ActiveSpell& spell);
    void Break();
    void Hide();
    engine::Routine CountDown(int activationTick, int endTick);

    engine::Ref<engine::Transform> progressBar, progressBarContainer;
    ActiveSpell* activeSpell = nullptr;
};

class CastQueueCell : public engine::Component {
public:
    static void Describe(engine::Description<CastQueueCell>& d);
    void SetSpell(const SpellDefinition& spell) { ShowSpellIcon(*spellIcon, spell); }
    void Show();
    void Hide(engine::Callback<> finishedCallback);  // called when the cell is no longer visible

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Image> spellIcon;
    engine::Ref<engine::Animator> animator;
    engine::Callback<> hideCallback;
};

// Shows the queued spells, the next one first.
class CastQueuePanel : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<CastQueuePanel>& d);
    void SetPlayer(QuintaraPlayer* player) override { owner = player; }

protected:
    void OnStarted() override;

private:
    struct CellEntry {
        const SpellCastVO* cast;
        engine::Ref<CastQueueCell> cell;
        engine::Tween slide;
    };
    void OnSpellCastEnqueued(SpellCastVO& cast);
    void OnSpellCastStarted(const SpellCastVO& cast);
    void Clear();
    void HideCell(CellEntry& entry);

    engine::Ref<CastQueueCell> cellPrefab;
    float padding = 0;  // the distance between two cells
    float moveDelay = 1, moveDuration = 0;
    engine::Ease moveEase = engine::Ease::Linear;

    QuintaraPlayer* owner = nullptr;
    std::optional<toolbox::ComponentPool<CastQueueCell>> cellPool;
    std::vector<CellEntry> cells;
};

}
