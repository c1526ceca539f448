#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::player {
class AreaDefinition;
struct FeatureUnlockDesc;
}

namespace quintara::meta {

class AsyncImage;
class ContinueOverlay;
class UnlockedHeroCell;

class FeatureUnlockCell : public engine::Component {
public:
    static void Describe(engine::Description<FeatureUnlockCell>& d);
    void Set(const player::FeatureUnlockDesc& feature);

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> descriptionTxt;
};

// Announces a new area and what it unlocks, and waits for a tap. Without a context it shows the player's area.
class AreaUnlockDialog : public ui::ADialog {
public:
    // OnClosed is called exactly once for each opening, however the dialog is closed.
    class IListener : public virtual engine::Living {
    public:
        virtual void OnFullyShown() = 0;
        virtual void OnClosed() = 0;
        virtual void OnUpdateAreaName() = 0;
    };

    static void Describe(engine::Description<AreaUnlockDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override { OnTapped(); }

private:
    void ShowFeatures(const player::AreaDefinition& area);
    void ShowHeroes(const player::AreaDefinition& area);
    void Event_UpdateAreaName();
    void OnFullyShown();
    void OnTapped();
    void OnHidden();
    void TellClosed();

    std::vector<engine::Ref<FeatureUnlockCell>> featureCells;
    engine::Ref<UnlockedHeroCell> heroCellTemplate;
    engine::Ref<engine::SceneObject> heroList, unlockedHeroesContainer;
    engine::Ref<ui::LocalizedTextComponent> areaNameTxt, heroesHintTxt;
    engine::Ref<AsyncImage> banner;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Button> clickArea;
    engine::Ref<ContinueOverlay> continueOverlay;

    engine::Ref<IListener> listener;
    bool isWaitingForTap = false;
};

struct AreaUnlockDialogContext : ui::DialogContext<AreaUnlockDialog> {
    explicit AreaUnlockDialogContext(int unlockedAreaId, AreaUnlockDialog::IListener* listener = nullptr)
        : unlockedAreaId(unlockedAreaId),
          listener(listener) {}

    int unlockedAreaId;
    engine::Ref<AreaUnlockDialog::IListener> listener;  // may be null, or be destroyed while the dialog is open
};

}
