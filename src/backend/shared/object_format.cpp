/*
 * Turns a text or a flat list of values into MS-NRBF records and back. WriteObject puts the root
 * between a Header and an End record; ReadObject hands the bytes to an ObjectReader, which walks
 * the same sequence once from front to back. The reader accepts more than the writer produces,
 * namely references, runs of nulls and arrays of primitives or texts, and refuses other records
 * with a DataError. It remembers the texts it has met and a byte total, so one reader serves one
 * input.
 */
#include "backend/shared/object_format.h"

#include <map>

#include "engine/bytes.h"

namespace quintara::backend {

namespace {

enum class ENrbfRecord : std::uint8_t {
    Header = 0,
    Text = 6,
    TypedPrimitive = 8,
    Reference = 9,
    Null = 10,
    End = 11,
    FewNulls = 13,
    PrimitiveArray = 15,
    ObjectArray = 16,
    TextArray = 17,
};

enum class ENrbfPrimitive : std::uint8_t { Int32 = 8, Single = 11 };

class ObjectReader {
public:
    explicit ObjectReader(std::string_view bytes)
        : reader({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}) {}

    PlainObject Read() {
        Expect(ENrbfRecord::Header);
        std::int32_t rootId, headerId, majorVersion, minorVersion;
        reader(rootId, headerId, majorVersion, minorVersion);
        if (majorVersion != 1 || minorVersion != 0) Refuse();
        PlainObject root = ReadRoot();
        Expect(ENrbfRecord::End);
        return root;
    }

private:
    // References and runs of nulls are short but stand for much data, so the result is limited as well as the input.
    static constexpr std::size_t maxItems = 65536, maxRepeatedBytes = 1 << 20;

    [[noreturn]] static void Refuse() { throw engine::DataError("An event holds something else than plain values"); }

    void Expect(ENrbfRecord record) {
        if (reader.Read<ENrbfRecord>() != record) Refuse();
    }

    PlainObject ReadRoot() {
        using enum ENrbfRecord;
        const auto record = reader.Read<ENrbfRecord>();
        if (record == Text) return ReadText();
        if (record != PrimitiveArray && record != ObjectArray && record != TextArray) Refuse();
        reader.Read<std::int32_t>();  // the array's id
        // Going through uint32 turns a negative count into a huge one, so the next check refuses
        // it too: -1 becomes 4294967295, above 65536.
        const std::size_t count = static_cast<std::uint32_t>(reader.Read<std::int32_t>());
        if (count > maxItems) Refuse();
        std::vector<PlainValue> items;
        if (record == PrimitiveArray) {
            // A primitive array states its type once, so its items follow without records of their
            // own; the loop after this block then finds nothing left to do.
            const auto type = reader.Read<ENrbfPrimitive>();
            while (items.size() < count) items.push_back(ReadPrimitive(type));
        }
        while (items.size() < count) ReadItem(items);
        // A run of nulls can overshoot: with a count of 2, a run of 3 gives 3 items and is refused
        // here.
        if (items.size() > count) Refuse();
        return items;
    }

    void ReadItem(std::vector<PlainValue>& items) {
        switch (reader.Read<ENrbfRecord>()) {
            case ENrbfRecord::TypedPrimitive:
                return items.push_back(ReadPrimitive(reader.Read<ENrbfPrimitive>()));
            case ENrbfRecord::Text:
                items.emplace_back(ReadText());
                return;
            case ENrbfRecord::Reference:
                items.emplace_back(ReadReference());
                return;
            case ENrbfRecord::Null:
                // The added element is value-initialized to the variant's first alternative, which
                // is null.
                return items.resize(items.size() + 1);
            case ENrbfRecord::FewNulls:
                return items.resize(items.size() + reader.Read<std::uint8_t>());
            default:
                Refuse();
        }
    }

    PlainValue ReadPrimitive(ENrbfPrimitive type) {
        if (type == ENrbfPrimitive::Int32) return reader.Read<std::int32_t>();
        if (type == ENrbfPrimitive::Single) return reader.Read<float>();
        Refuse();
    }

    std::string ReadText() {
        const auto id = reader.Read<std::int32_t>();
        // Stored under its id for later references; a second text with the same id replaces the
        // first.
        return texts[id] = reader.Read<std::string>();
    }

    std::string ReadReference() {
        const auto text = texts.find(reader.Read<std::int32_t>());
        // The total runs over the whole input: a text of 1000 bytes may be referenced 1048 times,
        // and the next reference brings it to 1049000, above 1048576. The array's own id is not
        // stored, so a list cannot contain itself.
        if (text == texts.end() || (repeatedBytes += text->second.size()) > maxRepeatedBytes) Refuse();
        return text->second;
    }

    engine::ByteReader reader;
    std::map<std::int32_t, std::string> texts;  // the texts that were read, by their ids
    std::size_t repeatedBytes = 0;
};

}

std::string WriteObject(const PlainObject& object) {
    using enum ENrbfRecord;
    constexpr std::int32_t rootId = 1, noHeaderId = -1, majorVersion = 1, minorVersion = 0;
    engine::ByteWriter write;
    write(Header, rootId, noHeaderId, majorVersion, minorVersion);
    if (const auto* const items = std::get_if<std::vector<PlainValue>>(&object)) {
        write(ObjectArray, rootId, static_cast<std::int32_t>(items->size()));
        // The root has id 1, so texts count from 2: the list 5, null, "a" becomes an int record, a
        // null record and a text with id 2. Equal texts are written out again, not referenced.
        std::int32_t lastId = rootId;
        for (const PlainValue& item : *items) {
            if (const auto* const number = std::get_if<std::int32_t>(&item))
                write(TypedPrimitive, ENrbfPrimitive::Int32, *number);
            else if (const auto* const real = std::get_if<float>(&item))
                write(TypedPrimitive, ENrbfPrimitive::Single, *real);
            else if (const auto* const text = std::get_if<std::string>(&item))
                write(Text, ++lastId, *text);
            else
                write(Null);
        }
    } else {
        write(Text, rootId, std::get<std::string>(object));
    }
    write(End);
    const engine::Bytes bytes = write.Take();
    return {bytes.begin(), bytes.end()};
}

PlainObject ReadObject(std::string_view bytes) { return ObjectReader(bytes).Read(); }

}
