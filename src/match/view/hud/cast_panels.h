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

// What one player casts, and what he will cast next.
namespace quintara::match {

class ActiveSpell;
class SpellChainValueProviderDefinition;
class SpellDefinition;
struct SpellCastVO;

void ShowSpellIcon(engine::Image& image, const SpellDefinition& spell);

// Names a spell with its level and its numbers. The second number is kept up to date. A tap tells what the spell does.
class ASpellCastPanel : public engine::Component, public IPlayerView, public engine::IPointerClick {
public:
    static void Describe(engine::Description<ASpellCastPanel>& d);
    void SetPlayer(QuintaraPlayer* player) override;
    void OnPointerClick(const engine::Pointer&) override;

protected:
    void OnCreated() override;

    void ShowSpell(const SpellCastVO& cast);
    void ShowValues(const SpellCastVO& cast);
    void StopUpdates() { updateNotifier->Stop(); }
    engine::Animator& GetAnimator() const { return *animator; }

    QuintaraPlayer* player = nullptr;

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt, spellPowerTxt, spellLevelTxt, additionalInfoTxt;
    engine::Ref<engine::Image> spellIcon, spellPowerIcon, additionalInfoIcon;
    engine::Ref<engine::SceneObject> additionalInfoContainer;

    std::optional<SpellCastUpdateNotifier> updateNotifier;
    const SpellCastVO* shownCast = nullptr;
    const SpellChainValueProviderDefinition* additionValueProvider = nullptr;
};

// The spell that is being cast. One that is over in the same tick isn't shown, unless it is slowed down.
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

// Fills while the spell is being cast.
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

// The spell that stays with the player, with a bar that empties until its end.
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
    void Hide(engine::Callback<> finishedCallback);  // when it can't be seen any more

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Image> spellIcon;
    engine::Ref<engine::Animator> animator;
    engine::Callback<> hideCallback;
};

// The spells that wait, the next one first.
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
    float padding = 0;  // from one cell to the next
    float moveDelay = 1, moveDuration = 0;
    engine::Ease moveEase = engine::Ease::Linear;

    QuintaraPlayer* owner = nullptr;
    std::optional<toolbox::ComponentPool<CastQueueCell>> cellPool;
    std::vector<CellEntry> cells;
};

}
