#include "sdk/share_sheet.h"

#include "engine/ui/input/clipboard.h"
#include "engine/world.h"
#include "sdk/sheet.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

void ShowShareSheet(const std::string& subject, const std::string& text) {
    engine::The<engine::Clipboard>().SetText(text);
    Sheet::Show({.title = Translate("label_share_sheet"),
                 .text = Translate("label_shareText_sheet"),
                 .rows = {{subject, text}},
                 .buttons = {{Translate("button_ok_popUp")}}});
}

}
