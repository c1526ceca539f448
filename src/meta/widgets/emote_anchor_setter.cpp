/*
 * Hands the authored emote's prefab to the anchor once, on creation, under the name of this
 * component's object.
 */
#include "meta/widgets/emote_anchor_setter.h"

#include "match/view/arena/emote_anchor.h"
#include "player/emotes.h"

namespace quintara::meta {

void EmoteAnchorSetter::Describe(engine::Description<EmoteAnchorSetter>& d) {
    using D = EmoteAnchorSetter;
    d.Base<Component>().Fields<&D::emote, &D::anchor, &D::isStill>();
}

void EmoteAnchorSetter::OnCreated() { anchor->SetEmote(Object().name, emote->prefab, isStill); }

}
