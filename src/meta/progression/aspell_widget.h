#pragma once

#include <memory>

#include "ui/widgets/awidget.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::meta {

// The base of widgets that show one spell of the player. With `forceUpdate` progress bars are not animated.
class ASpellWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ASpellWidget>& d) { d.Base<AWidget>(); }

    virtual void SetSpell(std::shared_ptr<match::SpellVO> spell, bool forceUpdate) = 0;
    virtual void UpdateUI(bool forceUpdate) = 0;
};

}
