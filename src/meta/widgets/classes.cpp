/*
 * Registers the widget classes with the engine in one function, which hands groups of related
 * types to engine::Classes::Register. The headers above are there to supply these types, some of
 * them indirectly.
 */
#include "meta/classes.h"

#include "meta/widgets/animateable_ui_character.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/button_setups.h"
#include "meta/widgets/continue_overlay.h"
#include "meta/widgets/cooldown_widget.h"
#include "meta/widgets/currency_widget.h"
#include "meta/widgets/do_tween_text_controller.h"
#include "meta/widgets/emote_anchor_setter.h"
#include "meta/widgets/emote_animation_repeater.h"
#include "meta/widgets/inert_widget.h"
#include "meta/widgets/keyboard_input_dialog.h"
#include "meta/widgets/list_origin_button.h"
#include "meta/widgets/number_toggle_widget.h"
#include "meta/widgets/page_selector_widget.h"
#include "meta/widgets/page_swipe.h"
#include "meta/widgets/popup_widget.h"
#include "meta/widgets/radio_buttons.h"
#include "meta/widgets/region_popup_list_widget.h"
#include "meta/widgets/reward_intro.h"
#include "meta/widgets/spell_deck_slot_card_widget.h"
#include "meta/widgets/timer_widget.h"
#include "meta/widgets/tooltip_widget.h"
#include "meta/widgets/ui_spine_character.h"
#include "meta/widgets/unified_renderer.h"
#include "meta/widgets/upgrade_widget.h"

namespace quintara::meta {

void RegisterWidgetClasses() {
    using engine::Classes::Register;
    // These types come from buttons.h, which is included through button_setups.h.
    Register<LabelButton, LabelWithCurrencyButton, IconButton, LabeledIconButton, ExpandButton>();
    // Only the concrete setups are listed. Their base AButtonSetup is a template and is left out.
    Register<ButtonSetup, ButtonAudioSetup, LabelButtonSetup, LabelWithCurrencyButtonSetup, IconButtonSetup,
             LabeledIconButtonSetup, ExpandButtonSetup>();
    // No include above is named after CurrencyFlowAnimator or ParticleAttractorAnimator. They
    // arrive through another header, so an include that seems to serve a single class may be
    // needed for others as well.
    Register<CurrencyWidget, CurrencyFlowAnimator, ParticleAttractorAnimator>();
    Register<AsyncImage, FixedAsyncImage, AsyncRawImage, AsyncTransform>();
    // AsyncHeroAnchor is not listed itself, only its two forms for the world and for screens.
    Register<AsyncHeroAnchor2D, AsyncHeroAnchorUI, UISpineCharacter, TapableCharacterWidget, AnimateableUICharacter>();
    Register<EmoteAnchorSetter, EmoteAnimationRepeater>();
    Register<ListOriginButton, ListOriginButtonNotifier, MultiOptionToggleWidget, NumberToggleWidget,
             PageSelectorWidget, PageDots, PageSwipe>();
    Register<SimpleRadioButton, LabeledRadioButton, RadioButtonGroup, RegionPopupListWidget, RegionCellRenderer>();
    Register<PopupWidget, TooltipWidget, DynamicTooltipWidget, KeyboardInputDialog>();
    Register<CooldownWidget, TimerWidget, DoTweenTextController, ContinueOverlay, RewardIntro, InertWidget,
             InertWidgetManager>();
    Register<UpgradeWidget, UpgradeArrow, SpellDeckSlotCardWidget, UnifiedImageRenderer, UnifiedSpriteRenderer>();
}

}
