#pragma once

#include <string>

#include "engine/description.h"

namespace quintara::backend {

// A record with a name and a value of any type.
template<class T> struct AttributeValuePair {
    static void Describe(engine::Description<AttributeValuePair>& d) {
        d.template Field<&AttributeValuePair::attribute>("attribute");
        d.template Field<&AttributeValuePair::value>("value");
    }

    std::string attribute;
    T value{};
};

}
