/*
 * Finds, creates and runs the intros of the rewards dialog. A factory turns its type into a path
 * through the database, loads the template, instantiates it under the parent and sets up the copy.
 * The simple intro then lives by its animator: Play starts it, Hide sets a trigger, and leaving
 * the Hide state ends it through OnFinished.
 */
#include "meta/rewards/intros/reward_intros.h"

#include "app/assets/asset_loading_service.h"
#include "core/messaging/global_context.h"
#include "engine/enum_names.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void RewardIntroDatabase::Describe(engine::Description<RewardIntroDatabase>& d) {
    d.Base<Asset>().Fields<&RewardIntroDatabase::pathsByType>();
}

const std::string& RewardIntroDatabase::GetPrefabPath(ERewardIntroType type) const {
    const auto own = pathsByType.find(std::string(engine::EnumName(type)));
    // The database needs an entry named Default as soon as one type lacks its own, since at throws
    // if the key is absent.
    return own == pathsByType.end() ? pathsByType.at("Default") : own->second;
}

RewardIntro* BaseRewardIntroFactory::BuildIntro(const RewardIntroDatabase& database,
                                                engine::SceneObject& parent) const {
    const auto assets = core::GlobalContext::GetService<app::AssetLoadingService>();
    const auto* const original = assets->LoadAsset<RewardIntro>(database.GetPrefabPath(GetIntroType()));
    // Callers have to handle null, which means that the template could not be loaded.
    if (!original) return nullptr;
    RewardIntro& intro = engine::Instantiate(*original, &parent);
    SetupIntro(intro);
    return &intro;
}

RewardIntro* PrefabRewardIntroFactory::BuildIntro(const RewardIntroDatabase&, engine::SceneObject& parent) const {
    // Skips the database and any setup. The original is held by plain pointer and must outlive the
    // factory.
    return &engine::Instantiate(*original, &parent);
}

void SimpleRewardIntro::Describe(engine::Description<SimpleRewardIntro>& d) {
    d.Base<RewardIntro>().Fields<&SimpleRewardIntro::animator>();
}

void SimpleRewardIntro::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Hide",
                              engine::Bind<&SimpleRewardIntro::OnHidden>(this));
    // Keeps the animator still until Play enables it.
    animator->SetEnabled(false);
}

void SimpleRewardIntro::Play() {
    animator->SetEnabled(true);
    animator->Play("Intro");
}

void SimpleRewardIntro::Hide() { animator->SetTrigger("Hide"); }

void SimpleRewardIntro::OnHidden() {
    // OnFinished comes last, so nothing of the intro is touched after its end is reported.
    animator->SetEnabled(false);
    OnFinished();
}

void InstantRewardIntro::Chest::Describe(engine::Description<Chest>& d) { d.Fields<&Chest::closed, &Chest::open>(); }

void InstantRewardIntro::Describe(engine::Description<InstantRewardIntro>& d) {
    using D = InstantRewardIntro;
    d.Base<SimpleRewardIntro>().Fields<&D::titleTxt, &D::closedChest, &D::openChest, &D::chestsByTitle>();
}

void InstantRewardIntro::Setup(const std::string& titleKey) {
    // An empty key leaves the title text as the template has it.
    if (!titleKey.empty()) titleTxt->SetKey(titleKey);
    const auto chest = chestsByTitle.find(titleKey);
    if (chest == chestsByTitle.end()) return;
    closedChest->SetSprite(chest->second.closed);
    openChest->SetSprite(chest->second.open);
}

}
