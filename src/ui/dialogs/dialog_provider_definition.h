#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/type_key.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {

// The templates of dialogs. Dialogs without an entry use a plain view.
class DialogProviderDefinition : public engine::Asset {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        std::string identifier;  // the dialog's class
        std::string path;
    };
    static void Describe(engine::Description<DialogProviderDefinition>& d);

    // Returns the dialog's template, or null if there is no entry for it. Throws a DataError if the template cannot be
    // loaded.
    ADialog* GetDialog(engine::TypeKey dialogType) const;

    std::vector<Entry> entries;
};

}
