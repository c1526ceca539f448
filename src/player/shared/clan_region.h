#pragma once

#include <string>

#include "engine/description.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {

// The home region of a clan. Regions are compared by address.
struct ClanRegion {
    static void Describe(engine::Description<ClanRegion>& d) {
        d.Fields<&ClanRegion::locaKey, &ClanRegion::regionCode>();
    }

    ui::LocalizedText LocalizedName() const { return ui::LocalizedText(locaKey); }

    std::string locaKey;
    std::string regionCode;  // the backend's code for it
};

}
