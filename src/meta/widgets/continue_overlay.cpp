#include "meta/widgets/continue_overlay.h"

namespace quintara::meta {

void ContinueOverlay::Describe(engine::Description<ContinueOverlay>& d) {
    d.Base<AWidget>().Fields<&ContinueOverlay::txt>();
}

void ContinueOverlay::SetText(ui::SharedText text) {
    Initialize();  // otherwise a later initialization would set the default text
    txt->SetText(std::move(text));
}

void ContinueOverlay::SetDefaultContinueText() { txt->SetKey("label_tapToContinue_matchResult"); }

}
