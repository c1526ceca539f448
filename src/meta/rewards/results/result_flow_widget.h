#pragma once

#include "engine/callback.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// One page of what a match has paid. The PvPVictoryWidget shows the pages one after the other.
class ResultFlowWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ResultFlowWidget>& d);

    void Show(engine::Callback<> finishedCallback);             // called once, when everything has been presented
    void Hide(engine::Callback<> finishedCallback);             // called once, when the page has left the screen
    virtual void HideInstantly() { hiddenCallback = nullptr; }  // calls nobody back
    virtual void OnClicked() {}                                 // a tap while the page is shown

protected:
    virtual void Show() = 0;
    virtual void Hide() = 0;

    // They may start the next page, or end the whole presentation.
    void OnShown() { std::exchange(shownCallback, nullptr)(); }
    void OnHidden() { std::exchange(hiddenCallback, nullptr)(); }

private:
    engine::Callback<> shownCallback, hiddenCallback;
};

}
