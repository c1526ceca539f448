#pragma once

#include <unordered_map>

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/type_key.h"

namespace quintara::match {

// Creates views from templates that are registered by the type of their data.
//
//     VisualizerFactory<AGridEntryVisualizer> views;
//     views.RegisterVisualizer<TokenEntryAttachment>(*tokenTemplate);
//     AGridEntryVisualizer* view = views.CreateVisualizer<TokenEntryAttachment>();
template<class TVisualizer> class VisualizerFactory {
public:
    template<class TData> void RegisterVisualizer(const TVisualizer& original) {
        templates.insert_or_assign(engine::TypeKey::Of<TData>(), &original);
    }

    template<class TData> TVisualizer* CreateVisualizer() const {
        return CreateVisualizer(engine::TypeKey::Of<TData>());
    }
    TVisualizer* CreateVisualizer(engine::TypeKey type) const {  // null if no template is registered
        const auto found = templates.find(type);
        if (found != templates.end()) return &engine::Instantiate(*found->second);
        engine::Log::Error("[VisualizerFactory] Entry type '{0}' not supported!", type.Name());
        return nullptr;
    }

private:
    std::unordered_map<engine::TypeKey, engine::Ref<const TVisualizer>> templates;
};

}
