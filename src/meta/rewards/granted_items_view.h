#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/ui/image.h"
#include "meta/rewards/reward.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class SpellCardVisualizer;

// One granted thing: its picture, amount and name.
class GrantedItemCell : public engine::Component {
public:
    static void Describe(engine::Description<GrantedItemCell>& d);

    void SetItem(const IReward& item);
    void Reveal() { content->SetActive(true); }

private:
    engine::Sprite IconOf(const IReward& item) const;

    engine::Ref<engine::SceneObject> content, newMark;
    engine::Ref<engine::Image> icon;
    engine::Ref<SpellCardVisualizer> spellCard;
    engine::Ref<ui::LocalizedTextComponent> nameTxt, amountTxt;
    std::map<std::string, engine::Sprite> iconsByType;  // for the types that have no currency definition
};

// Shows granted things in centred rows, as large as its rectangle allows. They appear one after the other.
class GrantedItemsView : public engine::Component {
public:
    static void Describe(engine::Description<GrantedItemsView>& d);

    void Show(const RewardItems& items, engine::Callback<> onRevealed);  // once
    bool IsRevealing() const { return revealing.IsRunning(); }
    void RevealAll();

private:
    void Arrange();
    engine::Routine Reveal();

    engine::Ref<GrantedItemCell> cellTemplate;
    float maxCellScale = 1.15f, delayBetweenItems = 0.22f;
    const ui::AAudioProvider* itemAudio = nullptr;

    std::vector<engine::Ref<GrantedItemCell>> cells;
    engine::RoutineHandle revealing;
    engine::Callback<> revealedCallback;
};

}
