#pragma once

#include "ui/dialogs/adialog.h"

namespace quintara::meta {

// Explains the seasons.
class EndgameRulesDialog : public engine::WithoutFields<EndgameRulesDialog, ui::ADialog> {};

}
