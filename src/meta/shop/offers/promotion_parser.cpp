/*
 * Turns a backend record of a special offer into an Event whose SpecialOfferEvent holds a finished
 * ShopPackage. Parse reads the record's string parameters, and ReadPackage picks the reader for
 * the `rewardType`. That reader fills a Draft, the offer's own texts are laid over the derived
 * ones, and the package is built from the result. A parameter that names something the database
 * doesn't have ends in a DataError, so no event is returned. Parse also runs UpdateEvent, so that
 * priority and purchase count are read in one place.
 */
#include "meta/shop/offers/promotion_parser.h"

#include "match/players/mana_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "meta/events/string_pair_storage.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/offers/special_offer.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "meta/shop/shop_service.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "player/progress_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using player::ERewardType;
using Text = ui::LocalizedTextDefinition;

namespace {

// The parts of a package while it is being parsed.
struct Draft {
    ShopPackageId identity;
    player::ShopPackageCost cost;
    player::ShopPackageDescription description;
    std::shared_ptr<const AShopPackageContext> context;
    // Stays null unless the authored package is an in-app purchase. Parse hands it to the package,
    // where OnStoreInitialized uses it to tell which prices come from the store.
    const player::InAppPurchaseDefinition* product = nullptr;
};

// Turns a failed lookup, which gives null, into a DataError, so that the readers can store the
// address of the result unchecked. `kind` only serves the message.
template<class T> const T& Existing(const T* definition, std::string_view kind) {
    if (!definition) throw engine::DataError("The offer names no existing " + std::string(kind));
    return *definition;
}

// Null means that the parameter is absent; a hero that is named but unknown throws. Readers that
// can't do without a hero wrap the call in Existing once more, which rejects the null too.
const player::CharacterDefinition* FindHero(const StringPairStorage& parameters) {  // null if no hero is named
    if (!parameters.HasValue("hero")) return nullptr;
    return &Existing(player::Database().characterDatabase.GetCharacter(parameters.Get("hero", 0)), "hero");
}

// An offer with neither `paymentType` nor `price` is free, because the defaults are Free and 0.
player::ShopPackageCost ReadCost(const StringPairStorage& parameters) {
    return {parameters.Get("paymentType", player::EShopPaymentType::Free), parameters.Get("price", 0), ""};
}

// Takes price, texts and contents from an authored package.
void ReadDefinition(Draft& draft, const StringPairStorage& parameters) {
    const auto& definition =
        Existing(player::Database().GetShopPackage(parameters.Get("definitionId", -1)), "shop package");
    const ShopPackage original(definition, "");
    draft.cost = original.cost;
    // Replaces the whole description, so the category and placement that ReadPackage has set give
    // way to those of the authored package.
    draft.description = original.description;
    draft.context = original.context;
    draft.product = dynamic_cast<const player::InAppPurchaseDefinition*>(&definition);
    // Other authored packages keep the Promo identity and are bought by event id. An in-app
    // purchase takes the id of its definition instead, so that definition 42 gets the id "42".
    if (!draft.product) return;
    draft.identity = {player::EShopPackageType::IAP, std::to_string(definition.Id())};
    const auto shop = GetService<IShopService>();
    // There may be no shop service, or it may not know the product yet. The authored price then
    // stays, and OnStoreInitialized can replace it later.
    const SharedPackage atStore = shop ? shop->GetIAPPackage(draft.product->ProductId()) : nullptr;
    if (atStore) draft.cost = atStore->cost;
}

// The draft owns the context, so the returned reference is valid until draft.context is replaced.
// The readers need it because the draft itself only gives const access.
template<class Context> Context& MakeContext(Draft& draft) {
    const auto context = std::make_shared<Context>();
    draft.context = context;
    return *context;
}

void ReadCurrency(Draft& draft, const StringPairStorage& parameters, ERewardType type) {
    auto& context = MakeContext<CurrencyShopPackageContext>(draft);
    context.currency = &Existing(GetService<CurrencyService>()->GetCurrencyDefinition(type), "currency");
    context.amount = parameters.Get("amount", 0);
    context.bunchSize = parameters.Get("bunchSize", 0);
    draft.description.name = Text::Text(context.currency->currencyName);
    draft.description.description = Text::Number(context.amount);
    draft.description.details = Text::Text(context.currency->description);
}

void ReadSpellPoints(Draft& draft, const StringPairStorage& parameters) {
    auto& context = MakeContext<SpellpointShopPackageContext>(draft);
    context.spell = &Existing(player::Database().spellDatabase.GetSpell(parameters.Get("spell", 0)), "spell");
    context.character = &Existing(FindHero(parameters), "hero");
    context.spellPoints = parameters.Get("amount", 0);
    draft.description.name = Text::Text(context.spell->description->name);
    draft.description.description =
        Text::Complex("label_spellPointAmount_shopPackage").AddNumberParameter(context.spellPoints);
    draft.description.details = Text::Text("label_spellPointDetails_shop");
}

void ReadKeys(Draft& draft, const StringPairStorage& parameters) {
    auto& context = MakeContext<KeyShopPackageContext>(draft);
    context.amount = parameters.Get("amount", 0);
    // May stay null. No texts are derived for keys, so theirs come from the offer's own parameters
    // in ReadDescription.
    context.hero = FindHero(parameters);
}

void ReadSkinFragments(Draft& draft, const StringPairStorage& parameters) {
    auto& context = MakeContext<SkinFragmentShopPackageContext>(draft);
    context.amount = parameters.Get("amount", 0);
    context.hero = &Existing(FindHero(parameters), "hero");
    context.skin = &Existing(context.hero->GetSkin(parameters.Get("skin", 0), false), "skin");
    draft.description.name = Text::Number(context.amount);
    draft.description.description = Text::Text(context.skin->skinName);
}

void ReadEmote(Draft& draft, const StringPairStorage& parameters) {
    auto& context = MakeContext<EmoteShopPackageContext>(draft);
    context.emote = &Existing(player::Database().emoteDatabase.GetEmote(parameters.Get("emote", 0)), "emote");
    // A shared emote ignores a hero that the offer names, and so gets no derived description.
    if (!player::EmoteService::IsSharedEmote(*context.emote)) context.hero = FindHero(parameters);
    draft.description.name = Text::Text("label_shop_emote");
    if (context.hero) draft.description.description = Text::Text(context.hero->details.characterName);
}

void ReadColor(engine::Color& color, const std::string& text) {
    try {
        if (!text.empty()) engine::FromJson(color, engine::ToJson(text));
    } catch (const engine::DataError&) {
        // An invalid colour is ignored, and the pass keeps its default.
    }
}

void ReadEventPass(Draft& draft, const StringPairStorage& parameters) {
    auto& context = MakeContext<EventPassShopPackageContext>(draft);
    context.durationInSeconds = parameters.Get("duration", 0);
    ReadColor(context.primaryColor, parameters.Get("primaryColor"));
    ReadColor(context.secondaryColor, parameters.Get("secondaryColor"));
    draft.description.name = draft.description.description = Text::Text("label_shop_eventPass");
    draft.description.category = player::EShopPackageCategory::EventPass;
}

void ReadReward(Draft& draft, const StringPairStorage& parameters) {
    using enum ERewardType;
    draft.cost = ReadCost(parameters);
    const auto type = parameters.Get("type", NONE);
    switch (type) {
        case SOFT_CURRENCY:
        case HARD_CURRENCY:
        case CREDITS:
        case UNLOCK_TOKENS:
            return ReadCurrency(draft, parameters, type);
        case SPELL_POINTS:
            return ReadSpellPoints(draft, parameters);
        case HERO_KEYS:
            return ReadKeys(draft, parameters);
        case SKIN_FRAGMENT:
            return ReadSkinFragments(draft, parameters);
        case EMOTE:
            return ReadEmote(draft, parameters);
        case EVENT_PASS:
            return ReadEventPass(draft, parameters);
        default:
            throw engine::DataError("An offer cannot sell " + engine::EnumName(type));
    }
}

void ReadSpellbook(Draft& draft, const StringPairStorage& parameters) {
    draft.cost = ReadCost(parameters);
    auto& book = MakeContext<SpellbookShopPackageContext>(draft);
    book.type = parameters.Get("type", ESpellbookType::Free);
    book.theme = parameters.Get("theme", ESpellbookTheme::Default);
    book.hasUnlock = parameters.Get("hasUnlock", false);
    book.hero = FindHero(parameters);
    if (parameters.HasValue("mana")) {
        book.mana = &Existing(player::Database().spellDatabase.GetMana(parameters.Get("mana", 0)), "mana type");
    }
    book.softCurrency = parameters.Get("softCurrency", 0);
    book.totalPoints = parameters.Get("amount", 0);
    // If only one limit is given, it serves as both, which fixes the number of points: with only
    // `maxPoints` 10, the minimum is 10 as well.
    book.minimalPoints = parameters.GetNumbers(parameters.HasValue("minPoints") ? "minPoints" : "maxPoints");
    book.maximalPoints = parameters.GetNumbers(parameters.HasValue("maxPoints") ? "maxPoints" : "minPoints");

    auto& [name, description, details, extra, category, bonus, feature, placement] = draft.description;
    const Text heroName = book.hero ? Text::Text(book.hero->details.characterName) : Text();
    const Text bookName = Text::Text("label_shop_spellbook");
    // Mana has precedence for the description, then the hero, then the word for the book. With
    // hero and mana, the name is the hero; with only one of them, the name is the book. With
    // neither, the book is the description and the name stays empty, so GetLocalizedName falls
    // back to the description.
    if (book.mana) {
        description = Text::Text(book.mana->name);
        name = book.hero ? heroName : bookName;
    } else {
        description = book.hero ? heroName : bookName;
        if (book.hero) name = bookName;
    }
}

// The offer's own texts override those that were derived from its contents.
void ReadDescription(player::ShopPackageDescription& description, const StringPairStorage& parameters) {
    description.category = parameters.Get("category", description.category);
    description.defaultShopPlacement = parameters.Get("placement", description.defaultShopPlacement);
    const std::pair<const char*, Text*> texts[] = {{"name", &description.name},
                                                   {"desc", &description.description},
                                                   {"details", &description.details},
                                                   {"extra", &description.extra}};
    for (const auto& [key, text] : texts) {
        if (parameters.HasValue(key)) *text = Text::Text(parameters.Get(key));
    }
}

Draft ReadPackage(const StringPairStorage& parameters, const std::string& eventId) {
    Draft draft{.identity = {player::EShopPackageType::Promo, eventId},
                .description = {.category = player::EShopPackageCategory::Specials,
                                .defaultShopPlacement = player::EShopPlacement::SpecialOffer}};
    switch (parameters.Get("rewardType", EPromotionRewardType::Undefined)) {
        case EPromotionRewardType::DefinitionReward:
            ReadDefinition(draft, parameters);
            break;
        case EPromotionRewardType::DefinedReward:
            ReadReward(draft, parameters);
            break;
        case EPromotionRewardType::DefinedSpellbookReward:
            ReadSpellbook(draft, parameters);
            break;
        case EPromotionRewardType::Undefined:
            throw engine::DataError("The offer has no rewardType");
    }
    // Must come after the readers: they assign the derived texts, and ReadDefinition even replaces
    // the whole description, which would wipe out the offer's own texts.
    ReadDescription(draft.description, parameters);
    return draft;
}

// Decodes twice: first the presenter, then its `data`, which is a string that holds JSON itself.
// For a presenter of another type the data isn't read at all.
std::optional<PromoPopup> ReadPopup(const StringPairStorage& parameters) {
    if (!parameters.HasValue("presenter")) return std::nullopt;
    OfferPresenter presenter;
    engine::FromJson(presenter, parameters.Get("presenter"));
    if (presenter.type != "Popup") return std::nullopt;
    PromoPopup popup;
    engine::FromJson(popup, presenter.data);
    return popup;
}

}

// Takes the first text that is set: the name, then the description, and at last the bare enum name
// of the category, which isn't localized.
std::string SpecialOfferEvent::GetLocalizedName() const {
    const player::ShopPackageDescription& texts = package->description;
    if (texts.name.HasValue()) return texts.name.Create().Localize();
    if (texts.description.HasValue()) return texts.description.Create().Localize();
    return engine::EnumName(texts.category);
}

std::shared_ptr<Event> PromotionParser::Parse(const backend::BackendEvent& record) const {
    const StringPairStorage parameters(record.customParams);
    const auto offer = std::make_shared<SpecialOfferEvent>();
    offer->offerCode = parameters.Get("offer_code");
    offer->popup = ReadPopup(parameters);

    Draft draft = ReadPackage(parameters, record.eventId);
    offer->package = std::make_shared<ShopPackage>(draft.identity, draft.cost, draft.description, draft.context,
                                                   "SpecialOffer-" + offer->offerCode, record.hasLifetime);
    offer->package->product = draft.product;
    // A promotion's identity holds the event id, and this is the uid of the record. BuyShopPackage
    // sends both to the backend.
    offer->package->offerUid = record.uid;
    ShopPackageState& state = offer->package->state;
    if (record.hasLifetime) state.lifeTimer.SetSecondsLeft(record.leftRunningTime);
    state.cooldownTimer.SetSecondsLeft(parameters.Get("cooldown", 0.0f));
    state.maxShownLifetime.SetValue(parameters.Get("maxShownLifetime", 0));
    state.priority = parameters.Get("priority", 0);

    auto event =
        std::make_shared<Event>(record.uid, record.eventId, EEventTypes::SpecialOffer, record.hasLifetime, offer);
    // Needs the complete event, because it reaches the package through the event's data. It also
    // sets the purchase count, which the lines above leave out.
    UpdateEvent(*event, record);
    event->state.SetData(record.leftScheduleTime, record.leftRunningTime, record.leftFinishTime);
    return event;
}

// Leaves the package's own priority alone: ExecuteUpdate compares it with that of the event to
// find out whether anything has changed.
void PromotionParser::UpdateEvent(Event& event, const backend::BackendEvent& record) const {
    const StringPairStorage parameters(record.customParams);
    event.SetPriority(parameters.Get("priority", 0));
    // The offer is const but merely points to its package, so the package's state can still be
    // changed. Data of another type throws std::bad_cast.
    const auto& offer = dynamic_cast<const SpecialOfferEvent&>(*event.data);
    // One purchase is left if the record doesn't say otherwise. When a purchase has brought the
    // count to 0, OnPackageReceived ends the event.
    offer.package->state.purchaseCount.SetValue(parameters.Get("maxPurchases", 1));
}

}
