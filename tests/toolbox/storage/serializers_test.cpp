/*
 * Checks the byte layout of serializers that choose a concrete type by an id, and of lists built
 * upon them. Writing finds the id from the exact dynamic type of the object and puts it before the
 * content; reading takes the id and lets the serializer registered under it read the rest. The
 * small action types exist to give content, no content and an unregistered derived type.
 */
#include "toolbox/storage/serializers.h"

#include <gmock/gmock.h>

namespace quintara::toolbox {
namespace {

using engine::ByteReader;
using engine::Bytes;
using engine::ByteWriter;

struct IAction {
    virtual ~IAction() = default;
};
struct SelectAction : IAction {
    explicit SelectAction(int entryId = 0) : entryId(entryId) {}
    int entryId;

    // One function serves both directions: bytes is either the writer or the reader, and the
    // action is const when it is written. The order of the fields here is their order in the data.
    static void Transfer(auto& bytes, auto& action) { bytes(action.entryId); }
};
// Inherits Transfer and could be written as its base, which would lose its type. It is left
// unregistered to show that this is refused.
struct DoubleSelectAction : SelectAction {};
struct LockInAction : IAction {
    static void Transfer(auto&, auto&) {}  // has no content
};

class ActionSerializer : public ComplexTypeSerializer<IAction> {
public:
    ActionSerializer() {
        RegisterType<SelectAction>(101);
        RegisterType<LockInAction>(103);
    }
};

Bytes Write(const auto& serializer, const auto& value) {
    ByteWriter writer;
    serializer.Serialize(writer, value);
    return writer.Take();
}

TEST(ComplexTypeSerializer, PutsTheIdInFront) {
    const ActionSerializer actions;
    // The id and the entry take four bytes each, the lowest first.
    EXPECT_EQ(Write(actions, SelectAction(7)), (Bytes{101, 0, 0, 0, 7, 0, 0, 0}));
    EXPECT_EQ(Write(actions, LockInAction()), (Bytes{103, 0, 0, 0}));

    // Holds a select action, a lock-in action that is nothing but its id, and then the unknown id
    // 104 with one byte after it.
    const Bytes bytes{101, 0, 0, 0, 7, 0, 0, 0, 103, 0, 0, 0, 104, 0, 0, 0, 1};
    ByteReader reader(bytes);
    EXPECT_EQ(dynamic_cast<SelectAction&>(*actions.Deserialize(reader)).entryId, 7);
    EXPECT_TRUE(dynamic_cast<LockInAction*>(actions.Deserialize(reader).get()));
    EXPECT_THROW(actions.Deserialize(reader), engine::DataError);
    // The failing read has consumed the four bytes of the id and left the content, whose length it
    // cannot know.
    EXPECT_EQ(reader.Remaining(), 1u);
}

TEST(ComplexTypeSerializer, KnowsExactTypesOnce) {
    ActionSerializer actions;
    // The text between the two parts is the name of the unnamed namespace, which differs between
    // compilers.
    EXPECT_THAT([&] { actions.RegisterType<SelectAction>(102); },
                testing::ThrowsMessage<engine::Error>(
                    testing::AllOf(testing::StartsWith("[ActionSerializer] The type 'quintara::toolbox::"),
                                   testing::EndsWith("::SelectAction' is already registered"))));
    EXPECT_THAT([&] { actions.RegisterType<DoubleSelectAction>(101); },
                testing::ThrowsMessage<engine::Error>("[ActionSerializer] The action id '101' is already used!"));
    EXPECT_THROW(Write(actions, DoubleSelectAction()), engine::Error);
    EXPECT_EQ(*actions.GetSerializerType(103), typeid(GenericSerializer<IAction, LockInAction>));
    // A refused registration leaves nothing behind: 102 stays free, and below the select action is
    // still written under 101.
    EXPECT_EQ(actions.GetSerializerType(102), nullptr);
    EXPECT_EQ(Write(actions, SelectAction(7)).front(), 101);
}

TEST(IEnumerableSerializer, TakesItemsAndPointersToThem) {
    const IEnumerableSerializer<IAction> actions(std::make_shared<ActionSerializer>());
    SelectAction first(1);
    LockInAction second;
    const Bytes bytes = Write(actions, std::vector<IAction*>{&first, &second});
    // The number of items comes first in four bytes, then each item with its own id. The pointers
    // are followed, so their targets are what is written.
    EXPECT_EQ(bytes, (Bytes{2, 0, 0, 0, 101, 0, 0, 0, 1, 0, 0, 0, 103, 0, 0, 0}));
    ByteReader reader(bytes);
    const auto read = actions.Deserialize(reader);
    ASSERT_EQ(read.size(), 2u);
    EXPECT_TRUE(dynamic_cast<LockInAction*>(read[1].get()));

    // A reader that needs to know something.
    const IEnumerableSerializer<int> offsets(std::make_shared<DelegatedSerializer<int>>(
        [](ByteWriter& writer, int value) { writer(value - 100); }, [](ByteReader& r) { return r.Read<int>() + 100; }));
    const Bytes written = Write(offsets, std::vector{101, 102});
    ByteReader offsetReader(written);
    EXPECT_EQ(offsets.Deserialize(offsetReader), (std::vector{101, 102}));
}

}
}
