/*
 * Turns the text of a filter into a tree of conditions once, and then evaluates that tree against
 * the properties of each room. The parser descends recursively: ReadAny splits at OR and AND,
 * ReadTerm handles parentheses and comparisons, and ReadOperand reads keys, texts and numbers.
 * Holds walks the finished tree and resolves keys only then, so one filter serves many rooms.
 * Errors in the text are thrown while parsing.
 */
#include "server/rooms/filter.h"

#include <algorithm>
#include <compare>

#include "engine/text.h"

namespace quintara::server {

// `rest` is the text not read yet. Each reader takes its part from the front together with the
// blanks behind it, so the next one can look at the first character directly.
class Filter::Parser {
public:
    explicit Parser(std::string_view text) : rest(text) {}

    Condition ReadAll() {
        if (rest.size() > maxBytes) Fail("is too long");
        SkipBlanks();
        // A default Condition is an All without parts. It holds for every room, since all_of is
        // true for an empty range.
        const Condition condition = rest.empty() ? Condition() : ReadAny(0);
        if (!rest.empty()) Fail("goes on after its end");
        return condition;
    }

private:
    using enum Condition::EKind;

    static constexpr std::size_t maxBytes = 2048;
    static constexpr int maxDepth = 16;

    [[noreturn]] static void Fail(const std::string& why) { throw engine::DataError("The filter " + why); }
    static bool IsDigit(char c) { return c >= '0' && c <= '9'; }
    static bool IsInWord(char c) { return IsDigit(c) || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '_'; }

    // If only blanks are left, the search returns npos, and std::min cuts that down to the
    // remaining length.
    void SkipBlanks() { rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size())); }
    std::string_view NextWord() const { return {rest.begin(), std::ranges::find_if_not(rest, IsInWord)}; }

    bool Take(std::string_view token) {
        // A word must match as a whole, so a key such as ORDER_ID isn't read as OR. Symbols need
        // only be a prefix, because an operand may follow without a blank.
        if (IsInWord(token[0]) ? NextWord() != token : !rest.starts_with(token)) return false;
        rest.remove_prefix(token.size());
        SkipBlanks();
        return true;
    }
    void Expect(std::string_view token) {
        if (!Take(token)) Fail("lacks a " + std::string(token));
    }

    Condition ReadAny(int depth) {
        // The outermost level is 0, so 16 nested parentheses pass and the 17th fails. This bounds
        // the recursion here and in Holds.
        if (depth > maxDepth) Fail("has too many levels");
        // The result is an Any of Alls, which makes AND bind tighter: A = 1 OR B = 2 AND C = 3
        // gives two Alls, the first with one part and the second with two.
        Condition any{Any};
        do {
            Condition& all = any.parts.emplace_back();
            do all.parts.push_back(ReadTerm(depth));
            while (Take("AND"));
        } while (Take("OR"));
        return any;
    }

    Condition ReadTerm(int depth) {
        if (Take("(")) {
            const Condition inner = ReadAny(depth + 1);
            Expect(")");
            return inner;
        }
        const Operand left = ReadOperand();
        if (Take("IN")) return ReadList(left);
        // "==" must come before "=". Otherwise "=" would match the first half, and the second half
        // would be refused as an operand.
        constexpr std::pair<std::string_view, Condition::EKind> comparisons[] = {
            {"==", In}, {"=", In}, {"!=", NotEqual}, {"<=", AtMost}, {">=", AtLeast}};
        for (const auto& [token, kind] : comparisons) {
            if (Take(token)) return {.kind = kind, .operands = {left, ReadOperand()}};
        }
        Fail("lacks a comparison");
    }

    Condition ReadList(const Operand& left) {
        Condition list{.kind = In, .operands = {left}};
        Expect("(");
        // The list then has just its left operand. Holds finds nothing to compare it with, so the
        // condition is false.
        if (Take(")")) return list;
        do list.operands.push_back(ReadOperand());
        while (Take(","));
        Expect(")");
        return list;
    }

    Operand ReadOperand() {
        if (rest.starts_with('\'')) return ReadText();
        if (rest.starts_with('-') || (!rest.empty() && IsDigit(rest[0]))) return ReadNumber();
        const std::string_view word = NextWord();
        if (word.empty() || word == "AND" || word == "OR" || word == "IN") Fail("lacks an operand");
        Take(word);
        return Key{std::string(word)};
    }

    std::string ReadText() {
        // A doubled quote stands for one quote. For 'O''Neil' the first round reads O and finds
        // another quote, the loop's step appends it, and the second round adds Neil.
        for (std::string text;; text += '\'') {
            const std::size_t end = rest.find('\'', 1);
            if (end == rest.npos) Fail("has a text without an end");
            text += rest.substr(1, end - 1);
            rest.remove_prefix(end + 1);
            if (rest.starts_with('\'')) continue;
            SkipBlanks();
            return text;
        }
    }

    Operand ReadNumber() {
        const std::string_view token = rest.substr(0, rest.find_first_not_of("0123456789+-.eE"));
        rest.remove_prefix(token.size());
        const auto whole = engine::ParseNumber<std::int64_t>(token);
        const auto real = engine::ParseNumber<float>(token);
        // Letters right after the number are refused too: 12abc leaves the word abc behind.
        if ((!whole && !real) || !NextWord().empty()) Fail("has a broken number");
        SkipBlanks();
        return whole ? Operand(*whole) : Operand(*real);
    }

    std::string_view rest;  // has no leading blanks between two tokens
};

Filter::Filter(std::string_view text) : root(Parser(text).ReadAll()) {}

namespace {

// `monostate`: the key is missing.
using FilterValue = std::variant<std::monostate, std::int64_t, float, std::string_view>;

// Brings operands and property values to the same few types. A key is replaced by its property's
// value. Texts are only viewed, so the condition and the properties must outlive the result.
struct ToFilterValue {
    FilterValue operator()(std::integral auto number) const { return static_cast<std::int64_t>(number); }
    FilterValue operator()(float number) const { return number; }
    FilterValue operator()(const std::string& text) const { return std::string_view(text); }
    template<class T> FilterValue operator()(const T& other) const requires std::is_class_v<T> {
        if constexpr (requires { other.name; }) {
            const auto entry = properties.find(other.name);
            if (entry != properties.end()) return std::visit(*this, entry->second);
        }
        return {};
    }

    const sdk::Properties& properties;
};

struct CompareFilterValues {
    template<class A, class B> std::partial_ordering operator()(A a, B b) const {
        // Two missing keys are unordered, not equal. Whole numbers are compared exactly with each
        // other, but 16777217 equals the float 16777216, because single precision can't tell them
        // apart.
        if constexpr (std::is_same_v<A, B> && !std::is_same_v<A, std::monostate>)
            return a <=> b;
        else if constexpr (std::is_arithmetic_v<A> && std::is_arithmetic_v<B>)
            return static_cast<float>(a) <=> static_cast<float>(b);
        else
            return std::partial_ordering::unordered;
    }
};

}

bool Filter::Holds(const Condition& condition, const sdk::Properties& properties) {
    using enum Condition::EKind;
    const auto holds = [&](const Condition& part) { return Holds(part, properties); };
    if (condition.kind == Any) return std::ranges::any_of(condition.parts, holds);
    if (condition.kind == All) return std::ranges::all_of(condition.parts, holds);

    const ToFilterValue toValue{properties};
    const FilterValue left = std::visit(toValue, condition.operands[0]);
    return std::any_of(condition.operands.begin() + 1, condition.operands.end(), [&](const Operand& right) {
        const std::partial_ordering order = std::visit(CompareFilterValues(), left, std::visit(toValue, right));
        // Testing for "not equal" alone would also accept unordered values, such as a missing key.
        if (condition.kind == NotEqual) return order < 0 || order > 0;
        return order == 0 || (condition.kind == AtMost && order < 0) || (condition.kind == AtLeast && order > 0);
    });
}

}
