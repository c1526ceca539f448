#pragma once

#include <string>
#include <vector>

#include "engine/description.h"

// The records in this folder are the bodies of requests and answers. All of them follow three conventions: enums are
// sent as the name of the member, a field named "...TimeLeft" contains seconds counted from the answer, and a member
// that is missing or null keeps its default. This file has general records for one to four values.
namespace quintara::backend {

template<class T> struct BackendGenericValue {
    static void Describe(engine::Description<BackendGenericValue>& d) {
        d.template Field<&BackendGenericValue::value>("value");
    }

    T value{};
};

template<class A, class B> struct BackendGenericPair {
    static void Describe(engine::Description<BackendGenericPair>& d) {
        d.template Field<&BackendGenericPair::valueOne>("valueOne");
        d.template Field<&BackendGenericPair::valueTwo>("valueTwo");
    }

    A valueOne{};
    B valueTwo{};
};

template<class A, class B, class C> struct BackendGenericTriple {
    static void Describe(engine::Description<BackendGenericTriple>& d) {
        d.template Field<&BackendGenericTriple::valueOne>("valueOne");
        d.template Field<&BackendGenericTriple::valueTwo>("valueTwo");
        d.template Field<&BackendGenericTriple::valueThree>("valueThree");
    }

    A valueOne{};
    B valueTwo{};
    C valueThree{};
};

template<class A, class B, class C, class D> struct BackendGenericQuadruple {
    static void Describe(engine::Description<BackendGenericQuadruple>& d) {
        d.template Field<&BackendGenericQuadruple::valueOne>("valueOne");
        d.template Field<&BackendGenericQuadruple::valueTwo>("valueTwo");
        d.template Field<&BackendGenericQuadruple::valueThree>("valueThree");
        d.template Field<&BackendGenericQuadruple::valueFour>("valueFour");
    }

    A valueOne{};
    B valueTwo{};
    C valueThree{};
    D valueFour{};
};

using BackendString = BackendGenericValue<std::string>;
using BackendStringList = BackendGenericValue<std::vector<std::string>>;
using BackendStringPair = BackendGenericPair<std::string, std::string>;
using IntPair = BackendGenericPair<int, int>;
using StringIntPair = BackendGenericPair<std::string, int>;

}
