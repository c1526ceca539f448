#include "ui/dialog_samples.h"

#include "meta/shop/ad_dummy_dialog.h"

namespace quintara::meta {
namespace {

const ui::DialogSamples shopSamples = {
    ui::Sample<AdDummyDialog>("", [] { return std::make_shared<AdDummyDialog::Context>(); }),
};

}
}
