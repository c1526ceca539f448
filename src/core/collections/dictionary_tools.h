#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <utility>

namespace quintara::core {

// The value under a key; the creator, which may ask for the key, makes a missing one. Where the value's default
// constructor is creator enough, map[key] does the same.
template<class Map, class Creator>
typename Map::mapped_type& GetOrAdd(Map& map, const typename Map::key_type& key, Creator&& creator) {
    const auto found = map.find(key);
    if (found != map.end()) return found->second;
    typename Map::mapped_type made = [&] {  // it may change the map, or throw
        if constexpr (std::invocable<Creator&>)
            return creator();
        else
            return creator(key);
    }();
    return map.try_emplace(key, std::move(made)).first->second;
}

template<class Map> typename Map::mapped_type GetOrDefault(const Map& map, const typename Map::key_type& key,
                                                           typename Map::mapped_type defaultValue = {}) {
    const auto found = map.find(key);
    return found == map.end() ? std::move(defaultValue) : found->second;
}

// Takes the value under a key out of the map; its type's default when there is none.
template<class Map> typename Map::mapped_type Pop(Map& map, const typename Map::key_type& key) {
    auto node = map.extract(key);
    return node ? std::move(node.mapped()) : typename Map::mapped_type();
}

// A map that knows how to make what is missing. Tables of tables need no more than that:
//
//     LookUpTable2D<int, ECastSpeed, float> durations;
//     durations.GetOrAdd(spellId).GetOrAdd(speed) = 2.5f;
template<class K, class V> class LookUpTable1D : public std::map<K, V> {
public:
    explicit LookUpTable1D(std::function<V()> valueCreator = nullptr) : valueCreator(std::move(valueCreator)) {}

    V& GetOrAdd(const K& key) {
        return core::GetOrAdd(*this, key, [this] { return valueCreator ? valueCreator() : V(); });
    }

    std::function<V()> valueCreator;
};
template<class K1, class K2, class V> using LookUpTable2D = LookUpTable1D<K1, LookUpTable1D<K2, V>>;
template<class K1, class K2, class K3, class V> using LookUpTable3D = LookUpTable1D<K1, LookUpTable2D<K2, K3, V>>;

}
