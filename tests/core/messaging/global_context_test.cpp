/*
 * Installs contexts that bind models, services and commands, then reads them back through
 * GlobalContext, sends signals and uninstalls. Commands and disposals append to the shared trace,
 * so one string comparison checks what ran and in which order. The fixture empties the trace and
 * makes a new World current, which gives each test bindings and signals of its own.
 */
#include "core/messaging/global_context.h"

#include <gtest/gtest.h>

#include "core/messaging/game_context.h"

namespace quintara::core {
namespace {

using engine::World;

class IShopModel : public IModel {
public:
    virtual int Price() const = 0;
};

std::string trace;

class ShopModel : public IShopModel, public engine::IDisposable {
public:
    explicit ShopModel(int price) : price(price) {}
    int Price() const override { return price; }
    void Dispose() override { trace += "model "; }

private:
    int price;
};

class ShopService : public IService, public engine::IDisposable {
public:
    void Dispose() override {
        // Looks for the model while being disposed, which tells whether models are unbound before
        // services.
        trace += GlobalContext::Models().HasBinding<IShopModel>() ? "service with model " : "service ";
    }
};

class BuySignal : public engine::Signal<int> {};

class BuyCommand : public ICommand<int>, public ICommand<> {
public:
    void Execute(int amount) override { trace += "buy" + std::to_string(amount) + " "; }
    void Execute() override { trace += "buy "; }
};

// Uninstalls its own context while it runs, as a reload does.
class LeaveCommand : public ICommand<int> {
public:
    void Execute(int) override {
        GlobalContext::UninstallContext("Menu");
        trace += name + " ";
    }
    // Long enough to need heap memory, so a command destroyed during its own Execute could hardly
    // print it intact.
    std::string name = "left after a text too long to be kept in place";
};

// Turns a function into a config entry, so a test can write its bindings in place.
class Entry : public IConfigEntry {
public:
    explicit Entry(std::function<void(ContextBinder&)> bind) : bind(std::move(bind)) {}
    void Bind(ContextBinder& binder) override { bind(binder); }

private:
    std::function<void(ContextBinder&)> bind;
};

GameContext Context(const char* name, std::function<void(ContextBinder&)> bind) {
    return GameContext(name, {std::make_shared<Entry>(std::move(bind))});
}

class GlobalContextTest : public testing::Test {
protected:
    GlobalContextTest() { trace.clear(); }
    World world;
    World::Use use{world};
};

TEST_F(GlobalContextTest, BindsForAsLongAsTheContextIsInstalled) {
    auto command = std::make_shared<BuyCommand>();
    auto menu = Context("Menu", [&](ContextBinder& binder) {
        EXPECT_FALSE(GlobalContext::IsContextInstalled("Menu"));
        binder.BindService(std::make_shared<ShopService>());
        binder.BindModel<IShopModel>(std::make_shared<ShopModel>(5));
        binder.BindCommand<BuySignal>(command);
        binder.BindCommand<BuySignal>(command);               // once
        binder.BindParameterlessCommand<BuySignal>(command);  // and each time it is bound
        binder.BindParameterlessCommand<BuySignal>(command);
    });
    // Taken before the install: the commands have to attach to this same object, and it outlives
    // the context.
    auto& buy = GlobalContext::GetSignal<BuySignal>();
    ASSERT_TRUE(GlobalContext::InstallContext(menu));
    // A second install is refused without binding again, or the trace below would hold more
    // entries.
    EXPECT_FALSE(GlobalContext::InstallContext(menu));
    EXPECT_EQ(GlobalContext::GetModel<IShopModel>()->Price(), 5);
    EXPECT_FALSE(GlobalContext::GetModel<ShopModel>()) << "only the type that was named is a key";
    buy.Dispatch(3);
    EXPECT_EQ(trace, "buy3 buy buy ");

    trace.clear();
    // The handle outlives the binding: once Free has run, using it throws instead of touching a
    // dead service.
    const auto service = GlobalContext::GetService<ShopService>();
    EXPECT_TRUE(GlobalContext::UninstallContext("Menu"));
    buy.Dispatch(4);
    EXPECT_EQ(trace, "model service ");
    engine::The<engine::Leftovers>().Free();
    EXPECT_THROW(service->Dispose(), engine::NullReferenceError);
    // A context that was installed once stays closed to configuration, even after its uninstall.
    EXPECT_THROW(menu.Configure(ConfigEntries{}), ContextAlreadyStartedException);
    EXPECT_EQ(&buy, &GlobalContext::GetSignal<BuySignal>());
}

TEST_F(GlobalContextTest, ACommandMayEndItsOwnContext) {
    // The test keeps no pointer to the command, so the uninstall inside Execute drops its binding
    // while the call is still running; the object has to last until the call returns.
    auto menu =
        Context("Menu", [](ContextBinder& binder) { binder.BindCommand<BuySignal>(std::make_shared<LeaveCommand>()); });
    GlobalContext::InstallContext(menu);
    GlobalContext::GetSignal<BuySignal>().Dispatch(1);
    EXPECT_EQ(trace, "left after a text too long to be kept in place ");
}

TEST_F(GlobalContextTest, LeavesNothingOfAFailedInstallAndEverythingGoesInAFailedUninstall) {
    auto broken = Context("Menu", [](ContextBinder& binder) {
        binder.BindModel<IShopModel>(std::make_shared<ShopModel>(1));
        // Thrown after a model was bound: the install passes the error on and takes that binding
        // back.
        throw engine::Error("broken");
    });
    EXPECT_THROW(GlobalContext::InstallContext(broken), engine::Error);
    EXPECT_FALSE(GlobalContext::Models().HasBinding<IShopModel>());

    struct BrokenModel : IModel, engine::IDisposable {
        void Dispose() override { throw engine::Error("broken"); }
    };
    auto menu = Context("Menu", [](ContextBinder& binder) {
        // Models are disposed before services, so this throw comes while the service is still
        // bound; the rest is removed all the same, and the error still reaches the caller.
        binder.BindModel(std::make_shared<BrokenModel>());
        binder.BindService(std::make_shared<ShopService>());
    });
    GlobalContext::InstallContext(menu);
    EXPECT_THROW(GlobalContext::UninstallContext("Menu"), engine::Error);
    EXPECT_FALSE(GlobalContext::Services().HasBinding<ShopService>());
    EXPECT_FALSE(GlobalContext::IsContextInstalled("Menu"));
}

TEST_F(GlobalContextTest, TypesMayBeKnownOnlyAtRunTime) {
    auto& models = GlobalContext::Models();
    const auto key = engine::TypeKey::Of<IShopModel>();
    models.Bind(key, std::make_shared<ShopModel>(5));
    EXPECT_EQ(models.Get<IShopModel>()->Price(), 5);
    EXPECT_EQ(models.Get(key), models.Get<IShopModel>().Get());
    // Bind does not compare the object with its key; the mismatch shows when the typed Get casts.
    models.Bind(engine::TypeKey::Of<BuySignal>(), std::make_shared<ShopModel>(6));
    EXPECT_THROW(models.Get<BuySignal>(), engine::InvalidCastError);
    models.ClearBindings();
    EXPECT_EQ(trace, "model model ");
    EXPECT_FALSE(models.Get(key));
}

TEST_F(GlobalContextTest, TwoWorldsShareNothing) {
    int heard = 0;
    GlobalContext::GetSignal<BuySignal>().AddListener([&](int) { ++heard; });
    World other;
    // Makes other the current world until the end of the scope; its BuySignal is a different
    // object without the listener.
    const World::Use inside(other);
    GlobalContext::GetSignal<BuySignal>().Dispatch(1);
    EXPECT_EQ(heard, 0);
}

}
}
