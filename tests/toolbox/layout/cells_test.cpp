/*
 * Cell data, the views that show it, the pools that keep idle views and the factories that choose
 * between templates are checked from the bottom up. Data travels as CellData, which remembers the
 * class of its item; a view applies it, updates and later releases it. Factories take views from a
 * pool per template and give them back, and a collection renderer does the same for a whole list
 * of values. The views of messages write their calls to the shared log happened, which the fixture
 * empties before each test.
 */
#include <gmock/gmock.h>

#include "engine/test_world.h"
#include "toolbox/layout/cell_factory.h"
#include "toolbox/layout/collection_renderer.h"
#include "toolbox/layout/test_list.h"

namespace quintara::toolbox {
namespace {

using engine::Description;
using engine::NewObject;
using engine::Ref;
using engine::SceneObject;
using engine::Classes::Register;
using testing::ElementsAre;

std::vector<std::string> happened;

// The base is virtual, so C++ allows no static_cast from Living down to Message; finding the item
// again needs a dynamic cast.
struct Message : virtual engine::Living {
    explicit Message(std::string text) : text(std::move(text)) {}
    std::string text;
};
struct Invitation : Message {
    using Message::Message;
};

class MessageView : public DynamicCellRenderer<Message> {
public:
    static void Describe(Description<MessageView>& d) { d.Base<DynamicCellRenderer<Message>>(); }
    bool wasCreated = false;

protected:
    void OnCreated() override { wasCreated = true; }
    void OnDataApplied(Message& message) override { happened.push_back("applied " + message.text); }
    void OnDataUpdated() override { happened.push_back("updated " + Data()->text); }
    void OnDataReleased(Message& message) override { happened.push_back("released " + message.text); }
};

struct Cells : testing::Test {
    Cells() {
        Register<MessageView>();
        happened.clear();
    }
    static MessageView& NewView(const std::string& name = "view") { return NewObject(name).Add<MessageView>(); }

    TestWorld world;
};

TEST_F(Cells, FindTheirDataAsWhatItIs) {
    const auto invitation = std::make_shared<Invitation>("join");
    // One item is held in two ways: as a shared pointer to its base class, and as a plain pointer
    // to const. The first still finds the derived class, and the second refuses access that would
    // drop the const.
    const CellData asMessage = std::shared_ptr<Message>(invitation),
                   asConst = static_cast<const Message*>(&*invitation);
    EXPECT_EQ(asMessage.As<Message>(), invitation.get());
    EXPECT_EQ(asMessage.As<Invitation>(), invitation.get());
    EXPECT_EQ(asMessage.As<int>(), nullptr);
    EXPECT_EQ(asConst.As<Message>(), nullptr);
    EXPECT_EQ(asConst.As<const Message>(), invitation.get());
    // Equality goes by the item, not by the pointer type it was handed over with.
    EXPECT_EQ(asMessage, CellData(invitation));
    // Cast accepts absent data and gives null, but throws for an item of another class, where As
    // would give null.
    EXPECT_EQ(CellData().Cast<Message>(), nullptr);
    EXPECT_THROW(CellData(std::make_shared<int>(1)).Cast<Message>(), engine::InvalidCastError);
}

TEST_F(Cells, ReleaseEachItemOnce) {
    MessageView& view = NewView();
    view.Initialize();
    // There is no data yet, so this must leave no "updated" in the log.
    view.UpdateData();
    view.SetData(std::make_shared<Message>("a"));
    view.SetData(std::make_shared<Message>("b"));
    view.SetData(nullptr);
    EXPECT_THAT(happened, ElementsAre("applied a", "updated a", "released a", "applied b", "updated b", "released b"));
    view.SetData(std::make_shared<Message>("c"));
    happened.clear();
    // Destroying a view also releases the item it holds. The frame is needed for the destruction
    // to be carried out.
    engine::Destroy(&view.Object());
    world.Frames(1);
    EXPECT_THAT(happened, ElementsAre("released c"));
}

TEST_F(Cells, ComeFromPoolsAwakeAndWaitThereAsleep) {
    MessageView& original = NewView();
    auto& below = NewObject("below", &original.Object()).Add<MessageView>();
    // Both originals sleep. A copy taken from the pool is woken at its root, while the view below
    // keeps its own inactive state and still has to receive OnCreated.
    below.Object().SetActive(false);
    original.Object().SetActive(false);
    SceneObject& parent = NewObject("pool");

    ComponentPool<MessageView> pool(&original, 1);
    pool.parent = &parent;
    const auto first = pool.Get(), second = pool.Get();
    EXPECT_TRUE(first->Object().IsActiveInHierarchy());
    EXPECT_TRUE(first->Object().Children()[0]->Get<MessageView>()->wasCreated);
    EXPECT_FALSE(first->Object().Children()[0]->IsActive());
    // Moved away on purpose, so that the parent found below can only come from the pool.
    first->Object().SetParent(nullptr);
    pool.Pool(first);
    pool.Pool(second);
    EXPECT_FALSE(first->Object().IsActive());
    EXPECT_EQ(first->Object().Parent(), &parent);
    // The pool has room for one idle view. The first fills it, so the second is destroyed instead
    // of kept.
    EXPECT_TRUE(second->IsLeaving());

    engine::Destroy(&parent);  // and with it what is idle
    // No frame has passed since Destroy, so the pool itself has to notice that its idle view is
    // leaving and make another.
    EXPECT_NE(pool.Get(), first);
    EXPECT_THROW(ComponentPool<MessageView>(nullptr, 1), engine::MissingArgumentError);
}

class MessageFactory : public ConditionalCellFactory<Message> {
public:
    static void Describe(Description<MessageFactory>& d) { d.Base<ConditionalCellFactory<Message>>(); }
};

TEST_F(Cells, AreChosenByTheFirstConditionAndReturnToTheirPool) {
    auto& factory = NewObject("factory").Add<MessageFactory>();
    const CellData loud = std::make_shared<Message>("HEY"), quiet = std::make_shared<Message>("hm");
    EXPECT_THROW(factory.GetCellTemplate(loud), engine::NullReferenceError);
    std::string wanted = "HEY";
    // The condition reads wanted by reference each time a cell is asked for, so changing the
    // string later changes the choice. Templates are tried in the order of registration, which is
    // why the one that accepts everything comes last.
    factory.RegisterTemplate([&](const Message* message) { return message->text == wanted; }, &NewView("loud"), 1, 2);
    factory.RegisterTemplate([](const Message*) { return true; }, &NewView("any"));
    // Two copies of "loud" are made ahead as asked, and ten of "any" by default.
    EXPECT_EQ(factory.Object().Children().size(), 12u);

    std::vector<std::string> named;
    factory.SetCreationCallback<MessageView>([&](MessageView& view) { named.push_back(view.Object().name); });
    auto& view = factory.CreateCell(loud);
    factory.CreateCell(quiet);
    EXPECT_THAT(named, ElementsAre("loud", "any"));
    wanted = "hm";
    // The condition now refuses "HEY", so choosing a pool again by that data would lead to "any".
    // The view has to go back to the pool it came from.
    factory.ReleaseCell(view);
    factory.CreateCell(quiet);
    EXPECT_EQ(&factory.CreateCell(quiet), &view);  // the other preloaded one waited longer
    MessageView& stranger = NewView();
    factory.ReleaseCell(stranger);
    // A view that the factory did not make belongs to no pool and is destroyed.
    EXPECT_TRUE(stranger.IsLeaving());
}

class NumberView : public ARendererComponent<int> {
public:
    static void Describe(Description<NumberView>& d) { d.Base<ARendererComponent<int>>(); }
    void SetData(const int& data) override { number = data; }
    int number = 0;
};

class NumbersView : public ACollectionRendererComponent<int> {
public:
    static void Describe(Description<NumbersView>& d) {
        d.Base<ACollectionRendererComponent<int>>().Field<&NumbersView::original>("original");
    }
    Ref<NumberView> original;

protected:
    ARendererComponent<int>& GetRendererTemplate() override { return *original; }
};

TEST_F(Cells, ShowAWholeCollection) {
    Register<NumberView, NumbersView>();
    SceneObject& object = NewObject("numbers");
    // The object sleeps while its fields are set, so that it wakes with its containers and
    // template in place.
    object.SetActive(false);
    SceneObject& container = NewObject("container", &object);
    auto& authored = NewObject("authored", &container).Add<NumberView>();
    auto& numbers = object.Add<NumbersView>();
    numbers.original = &NewObject("original").Add<NumberView>();
    Author(numbers, "Container", Ref<SceneObject>(&container));
    Author(numbers, "PoolContainer", Ref<SceneObject>(&NewObject("idle", &object)));
    object.SetActive(true);

    const auto shown = [&] {
        std::vector<int> found;
        for (auto* view : container.GetAllBelow<NumberView>()) found.push_back(view->number);
        return found;
    };
    EXPECT_THAT(shown(), ElementsAre());
    numbers.SetCollection(std::vector{1, 2, 3});
    EXPECT_THAT(shown(), ElementsAre(1, 2, 3));
    // The view that already stood in the container was put aside on waking and is used first,
    // before copies of the original are made.
    EXPECT_EQ(authored.number, 1);
    numbers.SetCollection(std::vector{4});
    EXPECT_THAT(shown(), ElementsAre(4));
    // Three views exist by now: one shows 4 and two wait here.
    EXPECT_EQ(object.Find("idle")->Children().size(), 2u);
}

}
}
