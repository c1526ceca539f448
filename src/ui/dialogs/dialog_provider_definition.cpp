/*
 * Finds the template of a dialog by the name of its type: the matching entry gives a path, and the
 * template loaded from there must have that dialog on its root.
 */
#include "ui/dialogs/dialog_provider_definition.h"

#include <algorithm>

#include "engine/scene_object.h"
#include "engine/text.h"

namespace quintara::ui {

void DialogProviderDefinition::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::identifier>("Identifier").Field<&Entry::path>("Path");
}

void DialogProviderDefinition::Describe(engine::Description<DialogProviderDefinition>& d) {
    d.Base<Asset>().Fields<&DialogProviderDefinition::entries>();
}

ADialog* DialogProviderDefinition::GetDialog(engine::TypeKey dialogType) const {
    // The first match counts, so a second entry with the same identifier has no effect.
    const auto entry = std::ranges::find(entries, dialogType.Name(), &Entry::identifier);
    if (entry == entries.end()) return nullptr;
    auto* const dialog = engine::The<engine::Assets>().LoadTemplate(entry->path).Get<ADialog>();
    // Guards against a path that leads to another dialog's template.
    if (dialog && dialog->DialogType() == dialogType) return dialog;
    throw engine::DataError(engine::Format("{0}.json: has no {1} on its root", entry->path, entry->identifier));
}

}
