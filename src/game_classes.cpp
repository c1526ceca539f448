#include "game_classes.h"

#include "app/classes.h"
#include "core/classes.h"
#include "engine/frame.h"
#include "match/classes.h"
#include "meta/classes.h"
#include "player/classes.h"
#include "pvp/classes.h"
#include "toolbox/classes.h"
#include "ui/classes.h"

void quintara::RegisterGameClasses() {
    engine::RegisterEngineClasses();
    core::RegisterClasses();
    toolbox::RegisterClasses();
    ui::RegisterClasses();
    meta::RegisterClasses();
    app::RegisterClasses();
    player::RegisterClasses();
    match::RegisterClasses();
    pvp::RegisterClasses();
}
