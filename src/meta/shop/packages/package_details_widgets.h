#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "toolbox/views/ui_layouter.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::match {
class SpellVO;
class EmoteAnchor;
class SpellCardVisualizer;
}
namespace quintara::player {
class CharacterDefinition;
class EmoteDefinition;
struct ShopPackageDescription;
}

namespace quintara::meta {

class AsyncImage;
class AsyncRawImage;
struct CurrencyShopPackageContext;
struct ShopPackage;
struct SpellbookShopPackageContext;
struct SpellpointShopPackageContext;

// The line below the picture of a package. It says so if keys are full and become gold, and if the player needs fewer
// fragments of a skin than the package holds.
ui::SharedText GetContentsText(const ShopPackage& package);

// Whether the book will unlock a spell now. Its `hasUnlock` only says that it does so while there are new spells.
bool WillUnlockSpell(const SpellbookShopPackageContext& book);

// The player's own copy of the spell for which the package gives points, or null.
match::SpellVO* FindOwnSpell(const SpellpointShopPackageContext& context);

// The widgets that show a package's contents in its details dialog, one for each kind of contents.
class CurrencyPackageDetailsWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<CurrencyPackageDetailsWidget>& d);
    void SetPackage(const player::ShopPackageDescription& description, const CurrencyShopPackageContext& context);

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
};

class SpellpointPackageDetailsWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellpointPackageDetailsWidget>& d);
    void SetPackage(const player::ShopPackageDescription& description, const SpellpointShopPackageContext& context);
    void Clear();

protected:
    void InitializeWidget() override;

private:
    void OnInfoButtonClicked();

    engine::Ref<match::SpellCardVisualizer> spellCardVisualizer;
    engine::Ref<AsyncRawImage> heroImage;
    engine::Ref<AsyncImage> heroEmblem;
    engine::Ref<ui::BaseButton> infoButton;
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
    engine::Ref<engine::SceneObject> unlockVisuals;

    const SpellpointShopPackageContext* context = nullptr;
};

// Shows one or more emotes, which play when tapped. If there are more emotes than cells, the rest is not shown.
class EmotePackageDetailsWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EmotePackageDetailsWidget>& d);
    void SetEmotes(const player::CharacterDefinition* hero, const std::vector<const player::EmoteDefinition*>& emotes);
    void Clear();

protected:
    void InitializeWidget() override;

private:
    struct Cell {
        static void Describe(engine::Description<Cell>& d);

        engine::Ref<engine::Button> button;
        engine::Ref<match::EmoteAnchor> emote;
    };

    engine::Ref<AsyncImage> heroEmblem;
    std::vector<Cell> cells;
    engine::Ref<toolbox::UILayouter> layouter;
};

}
