#pragma once

#include <unordered_map>

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/type_key.h"

namespace quintara::match {

// Makes the view for a type of data from the template that is registered for it.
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
    TVisualizer* CreateVisualizer(engine::TypeKey type) const {  // null for a type without a template
        const auto found = templates.find(type);
        if (found != templates.end()) return &engine::Instantiate(*found->second);
        engine::Log::Error("[VisualizerFactory] Entry type '{0}' not supported!", type.Name());
        return nullptr;
    }

private:
    std::unordered_map<engine::TypeKey, engine::Ref<const TVisualizer>> templates;
};

}
