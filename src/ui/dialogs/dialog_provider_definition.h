#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/type_key.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {

// Where the authored views of dialogs are. Those that it does not name open in a plain view.
class DialogProviderDefinition : public engine::Asset {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        std::string identifier;  // the dialog's class
        std::string path;
    };
    static void Describe(engine::Description<DialogProviderDefinition>& d);

    // The template, to be copied; null when no entry names the dialog. Throws a DataError when it cannot be loaded.
    ADialog* GetDialog(engine::TypeKey dialogType) const;

    std::vector<Entry> entries;
};

}
