#include "app/classes.h"

#include "app/context/application_lifecycle.h"
#include "app/context/core_context.h"
#include "app/context/definition.h"
#include "app/context/vellmora_game_context.h"

namespace quintara::app {

void RegisterContextClasses() {
    engine::Classes::Register<CoreContextDefinition, LogReceiverConfig, VellmoraGameContext,
                              LoadingScreenContextComponent>();
    engine::Classes::Register<UpdateSignalComponent, BackgroundComponent, CameraRegister>();
    engine::Classes::Register<GameDataDefinition>();
}

}
