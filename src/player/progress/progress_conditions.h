/*
 * Two conditions keep the values they are checked against as plain fields, an area id or a hero id
 * with a level, so IsFullfilled needs no arguments.
 */
#pragma once

#include "toolbox/routines/condition_definitions.h"

namespace quintara::player {

class AreaUnlockedCondition : public toolbox::ConditionDefinition {
public:
    static void Describe(engine::Description<AreaUnlockedCondition>& d);
    bool IsFullfilled() const override;

    int areaId = 0;
};

class HeroLevelConditionDefinition : public toolbox::ConditionDefinition {
public:
    static void Describe(engine::Description<HeroLevelConditionDefinition>& d);
    bool IsFullfilled() const override;

    int heroId = 0;  // the id of a character
    int requiredLevel = 0;
};

}
