#pragma once

#include "engine/callback.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// One page of a match's rewards. PvPVictoryWidget shows the pages one after the other.
class ResultFlowWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ResultFlowWidget>& d);

    void Show(engine::Callback<> finishedCallback);  // the callback runs once, when everything has been shown
    void Hide(engine::Callback<> finishedCallback);  // the callback runs once, when the page is hidden
    virtual void HideInstantly() { hiddenCallback = nullptr; }  // without a callback
    virtual void OnClicked() {}                                 // a tap while the page is shown

protected:
    virtual void Show() = 0;
    virtual void Hide() = 0;

    // The callbacks may start the next page or end the whole presentation.
    void OnShown() { std::exchange(shownCallback, nullptr)(); }
    void OnHidden() { std::exchange(hiddenCallback, nullptr)(); }

private:
    engine::Callback<> shownCallback, hiddenCallback;
};

}
