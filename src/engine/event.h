#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/callback_list.h"
#include "engine/scene_object.h"

namespace quintara::engine {

// A call that is defined in data. It passes one of these arguments, or else that of the event:
//
//     { "target": "@Menu", "call": "Close" }                      on each component that has the operation
//     { "target": "@Door:Lock", "call": "SetOpen", "number": 1 }  on this component
struct EventCall {
    static void Describe(Description<EventCall>& d);
    void operator()(const CallArgument& ofEvent) const;

    Ref<Component> target;
    std::string call;
    std::optional<double> number;
    std::optional<std::string> text;
    const Asset* asset = nullptr;
};

template<> struct Codec<EventCall> {
    static void Read(EventCall& to, const JsonValue& json);
    static void Write(const EventCall& value, JsonWriter& json);
    static void Copy(EventCall& to, const EventCall& from, const Twins& twins);
};

namespace detail {

template<class... A> CallArgument ToCallArgument(const A&...) { return {}; }
template<class A> CallArgument ToCallArgument(const A& value) {
    if constexpr (std::is_same_v<A, bool> || std::is_same_v<A, std::string>)
        return value;
    else if constexpr (std::is_integral_v<A> || std::is_enum_v<A>)
        return static_cast<std::int64_t>(value);
    else if constexpr (std::is_floating_point_v<A>)
        return static_cast<double>(value);
    else if constexpr (std::is_convertible_v<A, const Asset*>)
        return static_cast<const Asset*>(value);
    else
        return {};
}

}

// An event of a component, as a described field. Data lists the calls that it makes, and code adds listeners, which
// follow them.
template<class... A> class Event : public CallbackList<A...> {
public:
    void operator()(Passed<A>... arguments) const {
        for (const EventCall& call : calls) call(detail::ToCallArgument(arguments...));
        CallbackList<A...>::operator()(arguments...);
    }

private:
    friend struct Codec<Event>;
    std::vector<EventCall> calls;
};

// A copy has the same calls, but no listeners.
template<class... A> struct Codec<Event<A...>> {
    static void Read(Event<A...>& to, const JsonValue& json) { Calls::Read(to.calls, json); }
    static void Write(const Event<A...>& value, JsonWriter& json) { Calls::Write(value.calls, json); }
    static void Copy(Event<A...>& to, const Event<A...>& from, const Twins& twins) {
        Calls::Copy(to.calls, from.calls, twins);
    }

private:
    using Calls = Codec<std::vector<EventCall>>;
};

}
