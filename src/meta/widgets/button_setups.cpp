/*
 * Describes the authored fields of the button setups, and holds those configuration steps that are
 * not written inline in the header. Each step copies authored values to a new button or audio
 * component through its public setters.
 */
#include "meta/widgets/button_setups.h"

#include "player/shared/currency_definition.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::meta {

void ButtonAudioSetup::Describe(engine::Description<ButtonAudioSetup>& d) {
    d.Base<APrefabInstanceSetup>().Field<&ButtonAudioSetup::audioProviderAny>("AudioProviderAny");
}

void ButtonAudioSetup::OnPrefabInstantiated(ui::AudioControllerComponent_Button& audio) {
    audio.SetAudioProviderAny(audioProviderAny);
}

void ExpandButtonSetup::Describe(engine::Description<ExpandButtonSetup>& d) {
    d.Base<AButtonSetup>().Fields<&ExpandButtonSetup::expanded>();
}

void IconButtonSetup::Describe(engine::Description<IconButtonSetup>& d) {
    using D = IconButtonSetup;
    d.Base<AButtonSetup>().Fields<&D::icon, &D::preserveAspect, &D::iconSize>();
}

void LabelButtonSetup::Describe(engine::Description<LabelButtonSetup>& d) {
    d.Base<AButtonSetup>().Fields<&LabelButtonSetup::locaKey>();
}

void LabelWithCurrencyButtonSetup::Describe(engine::Description<LabelWithCurrencyButtonSetup>& d) {
    using D = LabelWithCurrencyButtonSetup;
    d.Base<AButtonSetup>().Fields<&D::currency, &D::locaKey>();
}

// Leaves the price alone: its label keeps its text until SetAmount is called on the button. A null
// currency is allowed and hides the icon.
void LabelWithCurrencyButtonSetup::Configure(LabelWithCurrencyButton& button) {
    button.SetCurrency(currency);
    button.SetLabel(ui::LocalizedText(locaKey));
}

void LabeledIconButtonSetup::Describe(engine::Description<LabeledIconButtonSetup>& d) {
    d.Base<AButtonSetup>().Fields<&LabeledIconButtonSetup::icon, &LabeledIconButtonSetup::locaKey>();
}

// The icon may be left empty, which deactivates its object. The label gets the key without
// parameters.
void LabeledIconButtonSetup::Configure(LabeledIconButton& button) {
    button.SetIcon(icon);
    button.SetLabel(locaKey);
}

}
