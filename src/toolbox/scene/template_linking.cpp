/*
 * Turns copied templates into finished objects. After the copy, the placeholders below it make
 * their instances, and then the linkers write those instances into fields of other components,
 * found by name. Placeholders and linkers also start this work from their own OnCreated, so both
 * keep state against repetition: a placeholder its living instance, a linker a flag. A separate
 * component copies a plain list of templates once, at a configurable moment.
 */
#include "toolbox/scene/template_linking.h"

#include <utility>

#include "core/pools/list_pool.h"
#include "engine/log.h"
#include "engine/scenes.h"

namespace quintara::toolbox {

using engine::SceneObject;
using engine::Log::Warning;

void TemplateInstantiator::PostContruct(SceneObject& instance) {
    // A link whose instance already exists returns it unchanged, so this pass adds just the
    // missing ones before the linkers need them.
    for (TemplateLink* link : instance.GetAllBelow<TemplateLink>()) link->Instantiate();
    for (TemplateLinker* linker : instance.GetAllBelow<TemplateLinker>()) linker->BindTemplates();
}

SceneObject& TemplateInstantiator::Instantiate(const SceneObject& original, SceneObject* parent, bool keepWorldPlace) {
    SceneObject& instance = engine::Instantiate(original, parent, keepWorldPlace);
    PostContruct(instance);
    return instance;
}

void TemplateLink::Describe(engine::Description<TemplateLink>& d) {
    using D = TemplateLink;
    d.Base<Component>()
        .Fields<&D::replaceWithLink, &D::instanceName>()
        .Field<&D::original>("template")
        .Fields<&D::instance>();
}

SceneObject* TemplateLink::Instantiate() {
    // Without a template, this returns an instance that was set from elsewhere, if there is one.
    if (!HasTemplate() || IsInstantiated()) return instance.Get();
    // The copy goes through TemplateInstantiator, so placeholders nested in the template are
    // resolved before this link records its instance.
    SceneObject& made = TemplateInstantiator::Instantiate(*original, replaceWithLink ? Object().Parent() : &Object());
    instance = &made;
    if (!instanceName.empty()) made.name = instanceName;
    if (replaceWithLink) GiveOwnPlaceTo(made);
    // Listeners are told last, when the instance has its final name and, for a replacement, its
    // place.
    for (auto* listener : Object().GetAll<ITemplateLinkListener>()) listener->OnTemplateInstantiated(made);
    return instance.Get();
}

void TemplateLink::GiveOwnPlaceTo(SceneObject& made) {
    // A root placeholder has no parent that could put the instance into the right scene, so it is
    // moved there explicitly.
    if (!Object().Parent()) engine::The<engine::SceneSystem>().MoveToScene(made, *Object().GetScene());
    made.SetSiblingIndex(Object().SiblingIndex());
    const auto& own = GetTransform();
    auto& place = made.GetTransform();
    place.SetPosition(own.Position());
    place.SetLocalScale(own.LocalScale());
    // Both conditions are needed: a zero size delta with anchors (0,0) and (1,1) is a stretched
    // rectangle, not a point, and its layout must be copied.
    const bool isPoint = own.SizeDelta() == engine::Vector2() && own.AnchorMin() == own.AnchorMax();
    if (!isPoint) {  // if the placeholder has no size, the instance keeps its own rectangle
        place.SetAnchors(own.AnchorMin(), own.AnchorMax());
        place.SetPivot(own.Pivot());
        place.SetSizeDelta(own.SizeDelta());
        place.SetAnchoredPosition(own.AnchoredPosition());
    }
    engine::Destroy(&Object());
}

void TemplateLink::Dispose() {
    engine::Destroy(instance.Get());
    instance = nullptr;
}

void TemplateLinkBinding::Describe(engine::Description<TemplateLinkBinding>& d) {
    using D = TemplateLinkBinding;
    d.Fields<&D::Target, &D::Link, &D::FieldName>();
}

void TemplateLinker::Describe(engine::Description<TemplateLinker>& d) {
    d.Base<Component>().Fields<&TemplateLinker::bindings>();
}

void TemplateLinker::BindTemplates() {
    // The flag is set before the loop, so the calls from OnCreated and PostContruct bind once
    // between them. Entries that fail are not tried again.
    if (std::exchange(hasBinded, true)) return;
    for (const auto& binding : bindings) Bind(binding);
}

void TemplateLinker::Bind(const TemplateLinkBinding& binding) const {
    if (!binding.Target) return Warning("The target of a linker entry is null!");
    const auto& type = engine::Classes::Of(*binding.Target);
    const auto& fieldName = binding.FieldName;
    // Fills {0} with the object's name and {1} with the target's class, so the extra arguments of
    // a message start at {2}.
    const auto warn = [&](std::string_view message, const auto&... more) {
        Warning(message, Object().name, type.name, more...);
    };

    // The field is looked up in the dynamic class, so this takes the address of the most derived
    // object, which can differ from the Component pointer under multiple inheritance.
    void* owner = dynamic_cast<void*>(binding.Target.Get());
    const auto* const field = type.FindField(fieldName, owner);
    if (!field) return warn("{0} - {1}: Templated field '{2}' not found!", fieldName);
    if (!binding.Link) return warn("{0} - {1}: Templated field '{2}' has no template link!", fieldName);

    const auto& linkName = binding.Link->Object().name;
    if (!binding.Link->HasTemplate()) {
        return warn("{0} - {1}: TemplateLink '{2}' of field '{3}' has no template!", linkName, fieldName);
    }
    // This makes the instance on demand, so binding does not depend on the link's OnCreated having
    // run. The template check has to come first, because the result is dereferenced below.
    SceneObject* const instance = binding.Link->Instantiate();
    // A field type without a refer function ends in the same warning as an instance that lacks the
    // component.
    if (!field->type->refer || !field->type->refer(field->at(owner), *instance)) {
        warn("{0} - {1}: TemplateLink '{2}' of field '{3}' has no component of type '{4}'!", linkName, fieldName,
             field->type->key.Name());
    }
}

void TemplateLinker::OnBeforeCopied() {
    std::erase_if(bindings, [this](const TemplateLinkBinding& binding) {
        // Entries without a target are kept, and Bind warns about them later.
        if (!binding.Target) return false;
        if (binding.FieldName.empty()) {
            Warning("[TemplateLinker] Removed binding from {0} because the field name is null or empty!",
                    Object().name);
            return true;
        }
        const auto& type = engine::Classes::Of(*binding.Target);
        void* unused = nullptr;
        // Only the field's existence matters here, so the owner address stays null.
        if (type.FindField(binding.FieldName, unused)) return false;
        Warning("[TemplateLinker] Removed binding from {0} because the component '{1}' has no field '{2}'!",
                Object().name, type.name, binding.FieldName);
        return true;
    });
}

void TemplateInstanteComponent::Describe(engine::Description<TemplateInstanteComponent>& d) {
    using D = TemplateInstanteComponent;
    d.Base<Component>().Fields<&D::initializationStep, &D::templates, &D::parent>();
}

void TemplateInstanteComponent::OnCreated() {
    if (initializationStep == EInitializationSteps::Created) InstantiateTemplates();
}

void TemplateInstanteComponent::OnStarted() {
    if (initializationStep == EInitializationSteps::FirstFrame) InstantiateTemplates();
}

void TemplateInstanteComponent::InstantiateTemplates() {
    if (hasInstantiatedTemplates) return;
    OnBeforeInstantiation();
    // These copies do not pass through PostContruct, so placeholders and linkers in them depend on
    // their own OnCreated.
    for (const auto& each : templates) engine::Instantiate(*each, parent.Get());
    // Set between the two hooks: HasInstantiatedTemplates is still false in OnBeforeInstantiation
    // and already true in OnAfterInstantiation.
    hasInstantiatedTemplates = true;
    OnAfterInstantiation();
}

}
