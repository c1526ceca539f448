/*
 * Loads the list of dialogs and checks each entry: first its class, then whether it is a
 * duplicate, then its template and the references in it. Failures are thrown as DataError and
 * caught inside the loop, so one bad entry becomes a line in the result and the entries after it
 * are still checked.
 */
#include "ui/dialogs/check_dialogs.h"

#include <set>

#include "engine/scene_object.h"
#include "engine/text.h"
#include "ui/dialogs/dialog_provider_definition.h"

namespace quintara::ui {

using engine::Format;

static void CheckReferences(const engine::Component& view, const std::string& path, std::vector<std::string>& faults) {
    const engine::Class& type = engine::Classes::Of(view);
    // The cast gives the address of the complete object, which can differ from that of its
    // Component base if the class has several bases.
    for (const std::string_view field : type.MissingReferences(dynamic_cast<const void*>(&view))) {
        faults.push_back(
            Format("{0}.json: the {1} on '{2}' needs its '{3}'", path, type.name, view.Object().name, field));
    }
}

std::vector<std::string> CheckDialogs() {
    const auto& provider = engine::The<engine::Assets>().Load<DialogProviderDefinition>("dialogs/all");
    std::vector<std::string> faults;
    std::set<std::string> seen;
    for (const auto& [identifier, path] : provider.entries) {
        try {
            const engine::Class* const type = engine::Classes::Find(identifier);
            if (!type || !type->IsA(engine::TypeKey::Of<ADialog>())) throw engine::DataError("is no registered dialog");
            if (!seen.insert(identifier).second) throw engine::DataError("has two entries");
            const ADialog& dialog = *provider.GetDialog(type->key);
            CheckReferences(dialog, path, faults);
            for (const AWidget* widget : dialog.Object().GetAllBelow<AWidget>()) CheckReferences(*widget, path, faults);
        } catch (const engine::DataError& error) {
            faults.push_back(Format("dialogs/all.json: {0}: {1}", identifier, error.what()));
        }
    }
    return faults;
}

}
