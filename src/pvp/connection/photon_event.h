#pragma once

#include <optional>
#include <type_traits>

#include "engine/signal.h"
#include "engine/world.h"
#include "sdk/rooms/room_client.h"

namespace quintara::pvp {

// An event between the players of a room that is sent unencrypted, without `PhotonGameObject`. It is received as long
// as this object exists.
class APhotonEvent : private sdk::IRoomListener {
public:
    explicit APhotonEvent(std::uint8_t eventKey);

    const std::uint8_t eventKey;

protected:
    bool Raise(sdk::AnyValue content) const;  // sends it to the other players; false outside a room

private:
    void OnEvent(const sdk::RoomEvent& event) override;
    virtual void Receive(const sdk::AnyValue& content, int sender) = 0;
};

// T is one of the types of sdk::AnyValue, or a record that sdk::CustomTypes knows. Content of another type is dropped.
template<class T = void> class PhotonEvent : public APhotonEvent {
public:
    using APhotonEvent::APhotonEvent;

    bool Dispatch(const T& data) const {
        if constexpr (isRecord)
            return Raise(engine::The<sdk::CustomTypes>().Pack(data));
        else
            return Raise(data);
    }

    // Passes the content, if any, and the sender's actor number.
    engine::Signal<const std::optional<T>&, int> EventSignal;

private:
    static constexpr bool isRecord = !std::is_constructible_v<sdk::AnyValue, std::in_place_type_t<T>, T>;

    void Receive(const sdk::AnyValue& content, int sender) override {
        std::optional<T> data;
        if constexpr (isRecord)
            data = engine::The<sdk::CustomTypes>().Unpack<T>(content);
        else if (const T* const value = std::get_if<T>(&content))
            data = *value;
        if (data || std::holds_alternative<std::monostate>(content)) EventSignal.Dispatch(data, sender);
    }
};

template<> class PhotonEvent<void> : public APhotonEvent {
public:
    using APhotonEvent::APhotonEvent;

    bool Send() const { return Raise({}); }

    engine::Signal<int> EventSignal;  // passes the sender's actor number

private:
    void Receive(const sdk::AnyValue&, int sender) override { EventSignal.Dispatch(sender); }
};

namespace PhotonEvents {
PhotonEvent<>& StartMatchEvent();  // receives events from the first call on
}

// Turns any type with a binary record into a record for `sdk::CustomTypes`, without additional bytes.
template<class T> struct CustomPhotonMessage {
    static void Transfer(auto& bytes, auto& envelope) { bytes(envelope.message); }

    T message{};
};

}
