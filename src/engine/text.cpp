/*
 * Builds text from a format and typed arguments. Format finds the placeholders and hands what
 * follows the colon to FormatArgument::ToString, which picks a writer by the type stored in the
 * argument: whole numbers, fractions and moments each have their own, and text ignores its format.
 * The writers share PadLeft for leading zeros. PercentEncoded goes through Format too, for its
 * hexadecimal digits.
 */
#include "engine/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace quintara::engine {

namespace {

// The width counts digits without the sign, and zeros go in behind it: "-5" with width 2 becomes
// "-05". Longer numbers are not cut.
std::string PadLeft(std::string digits, std::size_t width) {
    const bool isNegative = !digits.empty() && digits[0] == '-';
    while (digits.size() - isNegative < width) digits.insert(isNegative, "0");
    return digits;
}

template<class T> std::string Shortest(T value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char buffer[64];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

// Formats the number with two decimals for "0.00", and with up to two for "0.##". Halves are rounded away from zero.
std::string WithPicture(double value, std::string_view picture) {
    // The steps below expect digits, which infinity and NaN do not have.
    if (!std::isfinite(value)) return Shortest(value);
    const auto point = picture.find('.');
    const auto whole = picture.substr(0, point);
    const auto decimals = point == picture.npos ? std::string_view() : picture.substr(point + 1);
    const double scale = std::pow(10, decimals.size());
    char buffer[400];
    const double rounded = std::round(value * scale) / scale;
    // Comparing with 0 drops the sign of a negative zero, so -0.001 with "0.00" gives "0.00" and
    // not "-0.00". The largest double has 309 digits before the point, which the buffer holds with
    // room for decimals.
    std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, rounded == 0 ? 0.0 : rounded,
                                           std::chars_format::fixed, static_cast<int>(decimals.size()))
                                 .ptr);
    // Walks back over the optional decimals and stops at the first digit that is not zero or that
    // a '0' demands. With "0.##", 2.5 is first "2.50" and ends as "2.5"; 2 goes from "2.00" to
    // "2.", and the next line takes the point.
    for (std::size_t i = decimals.size(); i > 0 && decimals[i - 1] == '#' && text.back() == '0'; --i) text.pop_back();
    if (text.back() == '.') text.pop_back();
    // Each '0' before the point asks for one digit, so 5 with "00.0" gives "05.0".
    const auto wholeDigits = static_cast<std::size_t>(std::count(whole.begin(), whole.end(), '0'));
    const auto end = std::min(text.find('.'), text.size());
    return PadLeft(text.substr(0, end), wholeDigits) + text.substr(end);
}

// Takes sign and magnitude apart, so that one function serves the whole range of both 64-bit
// types. The first letter chooses hexadecimal or decimal, and the number after it is the least
// count of digits: 7 with "D3" gives "007", 10 with "X2" gives "0A". Any other format is a
// picture.
std::string WholeNumber(std::uint64_t magnitude, bool isNegative, std::string_view format) {
    char buffer[32];
    const char kind = format.empty() ? 'D' : format[0];
    if (kind == 'X' || kind == 'x') {
        // Negative numbers are written as 64-bit two's complement: -1 with "X" gives sixteen F
        // digits.
        const std::uint64_t bits = isNegative ? 0 - magnitude : magnitude;
        std::string digits(buffer, std::to_chars(buffer, buffer + sizeof buffer, bits, 16).ptr);
        if (kind == 'X') {
            for (char& digit : digits) digit = static_cast<char>(std::toupper(digit));
        }
        return PadLeft(digits, format.size() > 1 ? std::stoul(std::string(format.substr(1))) : 1);
    }
    if (kind != 'D' && kind != 'd') {
        return WithPicture(isNegative ? -static_cast<double>(magnitude) : static_cast<double>(magnitude), format);
    }
    const std::string digits(buffer, std::to_chars(buffer, buffer + sizeof buffer, magnitude).ptr);
    return (isNegative ? "-" : "") + PadLeft(digits, format.size() > 1 ? std::stoul(std::string(format.substr(1))) : 1);
}

std::string Moment(DateTime time, std::string_view format) {
    const auto parts = time.GetParts();
    if (format.empty()) format = "yyyy-MM-dd HH:mm:ss";
    std::string text;
    while (!format.empty()) {
        const char letter = format[0];
        // A run of one letter is one field, and its length is the least width: on the 5th, "d"
        // gives "5" and "dd" gives "05". At the end of the format nothing else is found, and the
        // minimum with the size ends the run there.
        const auto length = std::min(format.find_first_not_of(letter), format.size());
        const int number = letter == 'y'   ? parts.year
                           : letter == 'M' ? parts.month
                           : letter == 'd' ? parts.day
                           : letter == 'H' ? parts.hour
                           : letter == 'm' ? parts.minute
                           : letter == 's' ? parts.second
                           : letter == 'f' ? parts.millisecond
                                           : -1;
        // Characters that name no field, such as '-' and ':', are copied as they are.
        text += number < 0 ? std::string(format.substr(0, length)) : PadLeft(std::to_string(number), length);
        format.remove_prefix(length);
    }
    return text;
}

}

std::string FormatArgument::ToString(std::string_view format) const {
    struct {
        std::string_view format;
        std::string operator()(std::monostate) const { return ""; }
        std::string operator()(std::int64_t v) const {
            // Negating after the cast to unsigned is well defined even for the smallest int64,
            // whose magnitude no int64 can hold.
            return WholeNumber(v < 0 ? 0 - static_cast<std::uint64_t>(v) : static_cast<std::uint64_t>(v), v < 0,
                               format);
        }
        std::string operator()(std::uint64_t v) const { return WholeNumber(v, false, format); }
        std::string operator()(float v) const { return format.empty() ? Shortest(v) : WithPicture(v, format); }
        std::string operator()(double v) const { return format.empty() ? Shortest(v) : WithPicture(v, format); }
        std::string operator()(DateTime v) const { return Moment(v, format); }
        std::string operator()(const std::string& v) const { return v; }
    } visitor{format};
    return std::visit(visitor, value);
}

std::string Format(std::string_view format, std::span<const FormatArgument> arguments) {
    std::string text;
    for (std::size_t i = 0; i < format.size(); ++i) {
        const char c = format[i];
        if (c != '{' && c != '}') {
            text += c;
            continue;
        }
        // A doubled brace of either kind stands for one, and its second half is skipped.
        if (i + 1 < format.size() && format[i + 1] == c) {
            text += c;
            ++i;
            continue;
        }
        const auto end = format.find('}', i);
        // A '}' that gets here closes nothing, since the end of a placeholder is skipped together
        // with it.
        if (c == '}' || end == format.npos) throw FormatError("A brace is left open in '" + std::string(format) + "'");
        const auto placeholder = format.substr(i + 1, end - i - 1);
        // Splits at the first colon, so "0:HH:mm:ss" is argument 0 with the format "HH:mm:ss". An
        // empty placeholder has no number and fails below.
        const auto colon = std::min(placeholder.find(':'), placeholder.size());
        const auto index = ParseNumber<std::size_t>(placeholder.substr(0, colon));
        if (!index || *index >= arguments.size()) {
            throw FormatError("There is no argument for '{" + std::string(placeholder) + "}'");
        }
        text += arguments[*index].ToString(colon < placeholder.size() ? placeholder.substr(colon + 1) : "");
        i = end;
    }
    return text;
}

std::string PercentEncoded(std::string_view text) {
    constexpr std::string_view plain = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz-._~";
    std::string encoded;
    for (const char c : text) {
        // Works byte by byte, so a UTF-8 character of two bytes becomes two groups. The cast
        // matters where char is signed: a byte above 127 would otherwise be formatted as a
        // negative number with sixteen digits.
        encoded += plain.find(c) != plain.npos ? std::string(1, c) : Format("%{0:X2}", static_cast<unsigned char>(c));
    }
    return encoded;
}

}
