#pragma once

#include <string>

#include "engine/description.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

// Where a clan is at home. Regions are compared by identity.
struct ClanRegion {
    static void Describe(engine::Description<ClanRegion>& d) {
        d.Fields<&ClanRegion::locaKey, &ClanRegion::regionCode>();
    }

    ui::LocalizedText LocalizedName() const { return ui::LocalizedText(locaKey); }

    std::string locaKey;
    std::string regionCode;  // as the backend knows it
};

}
