#pragma once

#include <memory>
#include <vector>

#include "engine/ui/image.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/view/grid/token_event_views.h"

namespace quintara::match {

// Shows a token, its remaining lifetime, and the visual effects of its events.
class TokenCardVisualizer : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<TokenCardVisualizer>& d);

    void SetToken(TokenEntryAttachment& newToken);
    void EndToken(EDestructionSources source);
    void OnFrame() override;

private:
    float UsedLifetime() const;  // 0 to 1

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Image> timer;  // covers the used part of the lifetime
    engine::Ref<engine::SceneObject> visualsContainer;
    engine::Ref<engine::Image> rim;  // its colour tells whether the token helps the grid's owner
    engine::Color helpfulColor, harmfulColor;

    TokenEntryAttachment* token = nullptr;
    std::vector<std::unique_ptr<ATokenEventView>> eventViews;
};

}
