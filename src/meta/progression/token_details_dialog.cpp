/*
 * Fills the dialog with the icon, header and text of a token, at the level that the context names,
 * whenever the context changes.
 */
#include "meta/progression/token_details_dialog.h"

#include "match/spells/spell_details.h"
#include "match/spells/token_definition.h"

namespace quintara::meta {

void TokenDetailsDialog::Describe(engine::Description<TokenDetailsDialog>& d) {
    using D = TokenDetailsDialog;
    d.Base<ADialog>().Fields<&D::tokenIcon, &D::underlayImage, &D::headerTxt, &D::descriptionTxt>();
}

void TokenDetailsDialog::OnContextChanged() {
    const auto* const shown = GetContext<TokenDetailsDialogContext>();
    if (!shown) return;
    const match::TokenDetailsDefinition& details = *shown->tokenDefinition->description.details;
    tokenIcon->SetSprite(shown->tokenDefinition->icon);
    headerTxt->SetKey(details.header);
    descriptionTxt->SetText(ui::FixedLocalizedText(details.LocalizeMessage(shown->tokenLevel)));
    // Only the alpha changes. A context without an opacity restores the authored one, so that the
    // value of an earlier context doesn't linger.
    underlayImage->SetColor(
        underlayImage->GetColor().WithAlpha(shown->underlayOpacity.value_or(authoredUnderlayOpacity)));
}

}
