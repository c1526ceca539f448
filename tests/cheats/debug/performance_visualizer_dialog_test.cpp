/*
 * Works the performance visualizer dialog through its named widgets and listens to the signal that
 * carries the result. One opening is aborted and must send nothing, the next is confirmed and must
 * send both the mode and the config. The lambda stores what arrives in locals, so an empty
 * optional means that no signal came.
 */
#include "cheats/debug/performance_visualizer_dialog.h"

#include "cheats/classes.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::cheats {
namespace {

class PerformanceVisualizerDialogTest : public ui::DialogTest {
protected:
    PerformanceVisualizerDialogTest() { RegisterClasses(); }

    // Searches below the dialog that is open at the moment, so a result must not be kept over a
    // reopening. The name has to exist there, because the found iterator is dereferenced at once.
    template<class T> T& Find(std::string_view name) {
        const auto all = Dialog<PerformanceVisualizerDialog>().Object().template GetAllBelow<T>();
        return **std::ranges::find(all, name, [](const T* each) { return each->Object().name; });
    }
    template<class E> void Choose(std::string_view dropdown, E value) {
        Find<engine::Dropdown>(dropdown).SetValue(static_cast<int>(value));
    }
};

TEST_F(PerformanceVisualizerDialogTest, ChangesWhatIsShownOnlyWhenConfirmed) {
    EPerformanceVisualizer mode{};
    std::optional<PerformanceVisualizerConfig> chosen;
    core::GlobalContext::GetSignal<SetPerformanceVisualizerSignal>().AddListener(
        [&](EPerformanceVisualizer newMode, const PerformanceVisualizerConfig& config) {
            mode = newMode;
            chosen = config;
        });
    Open<PerformanceVisualizerDialog>();
    Choose("fpsLevel", EModuleState::Off);
    Find<engine::Button>("abortButton").OnClick();
    EXPECT_FALSE(chosen);

    Open<PerformanceVisualizerDialog>();
    Choose("mode", EPerformanceVisualizer::Basic);
    Choose("memoryLevel", EModuleState::Text);
    Find<engine::Button>("confirmButton").OnClick();
    ASSERT_TRUE(chosen);
    EXPECT_EQ(mode, EPerformanceVisualizer::Basic);
    // The second opening never sets the fps level, so Off here could only be left over from the
    // aborted one.
    EXPECT_EQ(chosen->Fps, EModuleState::Basic) << "what was aborted is forgotten";
    EXPECT_EQ(chosen->Memory, EModuleState::Text);
}

}
}
