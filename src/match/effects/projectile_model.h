#pragma once

#include <vector>

#include "core/messaging/binding.h"

namespace quintara::match {

struct SpellCastVO;

// The projectiles in flight. Bots use it to anticipate hits.
class ProjectileModel : public core::IModel {
public:
    struct Projectile {
        const SpellCastVO* cast;
        int castTick;
        int flyTicks;
    };

    void Add(const SpellCastVO& cast, int castTick, int flyTicks) {
        projectiles.push_back({&cast, castTick, flyTicks});
    }
    void Remove(const SpellCastVO& cast) {
        std::erase_if(projectiles, [&](const Projectile& each) { return each.cast == &cast; });
    }
    const std::vector<Projectile>& GetProjectiles() const { return projectiles; }  // in the order of launch

private:
    std::vector<Projectile> projectiles;
};

}
