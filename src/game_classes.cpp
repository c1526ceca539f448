#include "game_classes.h"

#include "account/classes.h"
#include "app/classes.h"
#include "backend/classes.h"
#include "cheats/classes.h"
#include "core/classes.h"
#include "engine/frame.h"
#include "match/classes.h"
#include "meta/classes.h"
#include "platform/classes.h"
#include "player/classes.h"
#include "pvp/classes.h"
#include "replays/classes.h"
#include "sdk/classes.h"
#include "social/classes.h"
#include "startup/classes.h"
#include "startup/log_settings.h"
#include "toolbox/classes.h"
#include "tracking/classes.h"
#include "tutorial/classes.h"
#include "ui/classes.h"

void quintara::RegisterGameClasses() {
    startup::RegisterIgnoredExceptions();
    engine::RegisterEngineClasses();
    sdk::RegisterClasses();
    core::RegisterClasses();
    toolbox::RegisterClasses();
    ui::RegisterClasses();
    meta::RegisterClasses();
    app::RegisterClasses();
    account::RegisterClasses();
    startup::RegisterClasses();
    backend::RegisterClasses();
    player::RegisterClasses();
    match::RegisterClasses();
    pvp::RegisterClasses();
    replays::RegisterClasses();
    platform::RegisterClasses();
    social::RegisterClasses();
    tracking::RegisterClasses();
    tutorial::RegisterClasses();
    cheats::RegisterClasses();
}
