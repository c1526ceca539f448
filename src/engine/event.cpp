#include "engine/event.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/text.h"

namespace quintara::engine {

void EventCall::Describe(Description<EventCall>& d) {
    using D = EventCall;
    d.Fields<&D::target, &D::call, &D::number, &D::text, &D::asset>();
}

void EventCall::operator()(const CallArgument& ofEvent) const {
    if (!target) return;
    CallArgument argument = ofEvent;
    if (asset) argument = asset;
    if (text) argument = *text;
    if (number) argument = *number;
    const bool isWholeObject = target == &target->GetTransform();  // data has named an object without a component
    const bool isDone = isWholeObject ? target->Object().Call(call, argument) : Classes::Call(*target, call, argument);
    if (!isDone) Log::Warning("'{0}' has no operation '{1}'", target->Object().name, call);
}

void Codec<EventCall>::Read(EventCall& to, const JsonValue& json) {
    ClassOf<EventCall>().Read(&to, json);
    const auto target = json.Find("target");
    if (!target || target->IsNull()) return;
    // Resolves the target a second time to check that it has the operation, so that a wrong name is reported when the
    // file is read.
    target->Resolver()->Resolve(
        *target, [call = to.call, place = json.Place()](SceneObject& object, const Class* type) {
            const auto canDo = [&](const auto& component) {
                const Class& own = Classes::Of(*component);
                void* self = dynamic_cast<void*>(component.get());
                return (!type || own.IsA(type->key)) && own.FindOperation(call, self);
            };
            if (std::ranges::any_of(object.Components(), canDo)) return;
            throw DataError(Format("{0}: '{1}' has no operation '{2}'", place, object.name, call));
        });
}

void Codec<EventCall>::Write(const EventCall& value, JsonWriter& json) {
    json.BeginObject();
    ClassOf<EventCall>().WriteMembers(&value, json);
    json.EndObject();
}

void Codec<EventCall>::Copy(EventCall& to, const EventCall& from, const Twins& twins) {
    ClassOf<EventCall>().Copy(&to, &from, twins);
}

}
