/*
 * Fills a std::map from two lists that match by position. The codec reads or copies the lists
 * through the class description, then has the map rebuilt from them; writing uses the lists alone.
 */
#pragma once

#include <map>
#include <vector>

#include "engine/description.h"
#include "engine/log.h"

namespace quintara::core {

// A map that data gives as two lists: {"keys": ["Slow", "Fast"], "values": [40, 20]}. The last of equal keys counts.
// What code changes in the map is neither written nor copied.
template<class K, class V> class SerializedDictionary : public std::map<K, V> {
public:
    static void Describe(engine::Description<SerializedDictionary>& d) {
        d.template Fields<&SerializedDictionary::keys, &SerializedDictionary::values>();
    }

private:
    friend engine::Codec<SerializedDictionary>;

    void Rebuild() {
        // Clearing comes before the size check, so lists of unequal length also remove the entries
        // of an earlier read.
        this->clear();
        if (keys.size() != values.size()) return;
        // Plain insert would keep the first of equal keys; here keys [1, 1] with values [5, 7]
        // leave 7 under 1.
        for (std::size_t i = 0; i < keys.size(); ++i) this->insert_or_assign(keys[i], values[i]);
    }

    std::vector<K> keys;
    std::vector<V> values;
};

}

namespace quintara::engine {

template<class K, class V> struct Codec<core::SerializedDictionary<K, V>> {
    using Dictionary = core::SerializedDictionary<K, V>;

    static void Read(Dictionary& to, const JsonValue& json) {
        ClassOf<Dictionary>().Read(&to, json);
        to.Rebuild();
        if (to.keys.size() == to.values.size()) return;
        Log::Error("{0}: {1} keys have {2} values, so the dictionary stays empty", json.Place(), to.keys.size(),
                   to.values.size());
    }
    static void Write(const Dictionary& value, JsonWriter& json) {
        json.BeginObject();
        ClassOf<Dictionary>().WriteMembers(&value, json);
        json.EndObject();
    }
    static void Copy(Dictionary& to, const Dictionary& from, const Twins& twins) {
        ClassOf<Dictionary>().Copy(&to, &from, twins);
        // The description covers only the lists, so the target must build its own map.
        to.Rebuild();
    }
};

}
