#pragma once

#include "engine/component.h"

namespace quintara::ui {

enum class ImpactFeedbackStyle { Light, Medium, Heavy };

// Haptic feedback for impacts. It does nothing, because no device that the game supports has this feature.
namespace HapticFeedbackPlugin {

inline void ImpactOccured(ImpactFeedbackStyle) {}
inline void ImpactRelease(ImpactFeedbackStyle) {}
inline void ImpactPrepare(ImpactFeedbackStyle) {}

}

// Makes these functions available for authored events.
class HapticFeedbackSender : public engine::Component {
public:
    static void Describe(engine::Description<HapticFeedbackSender>& d) {
        using D = HapticFeedbackSender;
        d.Base<Component>()
            .Call<&D::ImpactOccured>("ImpactOccured")
            .Call<&D::ImpactRelease>("ImpactRelease")
            .Call<&D::ImpactPrepare>("ImpactPrepare");
    }

    void ImpactOccured(ImpactFeedbackStyle style) { HapticFeedbackPlugin::ImpactOccured(style); }
    void ImpactRelease(ImpactFeedbackStyle style) { HapticFeedbackPlugin::ImpactRelease(style); }
    void ImpactPrepare(ImpactFeedbackStyle style) { HapticFeedbackPlugin::ImpactPrepare(style); }
};

}
