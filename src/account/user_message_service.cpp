/*
 * Turns the messages of a login answer into popups that wait for the menu. HandleMessage reads the
 * type, looks up its maker in a table and schedules the popup that the maker builds. The request
 * to the backend is only sent from the popup's button: directly for a notice, through
 * CollectMessageReward for a reward. The handles in popups outlast a single answer, so a message
 * that comes again while its popup is waiting isn't scheduled twice.
 */
#include "account/user_message_service.h"

#include <algorithm>
#include <map>

#include "app/services/error_service.h"
#include "app/services/game_options_service.h"
#include "backend/answers/response_handler.h"
#include "backend/requests/social_requests.h"
#include "backend/shared/account_records.h"
#include "core/logging/log_manager.h"
#include "meta/events/game_event_definition.h"
#include "meta/menu/menu_action_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/game_database.h"

namespace quintara::account {

using core::GlobalContext::GetService;
using ui::LocalizedText;

namespace {

// Holds a copy of the id and the parameters, so that a text can be found by its key. If a key
// comes twice, the last value counts.
struct UserMessage {
    explicit UserMessage(const backend::BackendUserMessage& record) : messageId(record.messageId) {
        for (const auto& [key, value] : record.customParams) parameters[key] = value;
    }

    // The default only stands in for a missing key. A key with an empty value gives the empty
    // text, which PopupOfNotice treats as missing.
    std::string Parameter(const std::string& key, const char* defaultValue = "") const {
        const auto found = parameters.find(key);
        return found == parameters.end() ? defaultValue : found->second;
    }

    std::string messageId;
    std::map<std::string, std::string> parameters;
};

using Popup = std::shared_ptr<ui::PopUpDialogContext>;

// Ok is the only button added here, so onConfirm is the one place for the request that belongs to
// the message.
Popup MakePopup(const char* name, ui::SharedText header, ui::SharedText text, engine::Callback<> onConfirm) {
    auto popup = std::make_shared<ui::PopUpDialogContext>(name);
    popup->headerText = std::move(header);
    popup->messageText = std::move(text);
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, std::move(onConfirm));
    return popup;
}

// If the request fails, the dialog's promise is rejected, so that the dialog closes.
void CollectMessageReward(const std::string& messageId, player::EConditionType condition,
                          std::shared_ptr<meta::IRewardIntroFactory> intro) {
    const auto dialog = std::make_shared<meta::RewardsDialogContext>();
    // Registered before the request is sent and kept by the callback, so the answer is handled
    // with the handle from the time of sending, not of arrival.
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    dialog->introFactory = std::move(intro);
    dialog->rewardPromise =
        backend::ReadMessageBackendRequest::SendRequest(messageId, false)
            .Then([=](const backend::BackendRewardResult& answer) {
                core::Logger<UserMessageService>().LogDebug("Received Reward");
                return backend::BackendResponseHandler::HandleBackendReward(handle, condition, answer);
            });
    // Opened while the request may still be running. The promise must be set before this, because
    // the dialog gets its reward through it.
    ui::OpenDialog(dialog);
    // The next login offers the reward again.
    dialog->rewardPromise.Catch(
        [](const std::exception& failure) { GetService<app::ErrorService>()->HandleBackendError(failure, true); });
}

// Null if a text is missing.
Popup PopupOfNotice(const UserMessage& message) {
    // Without a popup, HandleMessage schedules nothing and no read request is sent, so the message
    // stays unread.
    const std::string header = message.Parameter("headerLocaKey"), text = message.Parameter("messageLocaKey");
    if (header.empty() || text.empty()) return nullptr;
    // The id is copied into the callback, because the message is a temporary of HandleMessage and
    // is gone when the player taps.
    return MakePopup("PopUpMessageHandler-Message", LocalizedText(header), LocalizedText(text),
                     [id = message.messageId] { backend::ReadMessageBackendRequest::SendRequest(id, false); });
}

Popup PopupOfReward(const UserMessage& message) {
    const auto intro = std::make_shared<meta::SimpleRewardIntroFactory>(meta::ERewardIntroType::Default);
    return MakePopup(
        "RewardMessageHandler-Reward",
        LocalizedText(message.Parameter("headerLocaKey", "label_rewardMessage_popUpHeader")),
        LocalizedText(message.Parameter("messageLocaKey", "label_rewardMessage_popUpMessage")),
        [id = message.messageId, intro] { CollectMessageReward(id, player::EConditionType::NONE, intro); });
}

// If this game doesn't know the event, its reward is shown without the event's look, so that it isn't lost.
Popup PopupOfGameEventReward(const UserMessage& message) {
    const meta::GameEventDatabase* const events = player::Database().gameEventDatabase;
    // A missing or unreadable id becomes -1, which relies on no event having that id. The lookup
    // then finds nothing, and the plain reward popup is used.
    const auto definitionId = app::ParseOptionText<int>(message.Parameter("definitionId"));
    const auto* const event = events ? events->GetDefinition(definitionId.value_or(-1)) : nullptr;
    if (!event || !event->appearance) return PopupOfReward(message);
    const auto intro = std::make_shared<meta::GameEventRewardIntroFactory>(*event->appearance);
    return MakePopup(
        "GameEventRewardMessageHandler-Reward", LocalizedText("label_gameEventReward_popUpHeader"),
        LocalizedText("label_gameEventReward_popUpMessage", event->appearance->GetEventTitle()),
        [id = message.messageId, intro] { CollectMessageReward(id, player::EConditionType::MESSAGE, intro); });
}

// Pairs each type with the function that builds its popup. FriendInvite and ClanInvite have no
// row, so HandleMessage only logs a warning for them. A new type needs a value in EMessageType and
// a row here.
constexpr struct MessageHandler {
    EMessageType type;
    Popup (*makePopup)(const UserMessage& message);
} messageHandlers[] = {
    {EMessageType::Popup, PopupOfNotice},
    {EMessageType::Reward, PopupOfReward},
    {EMessageType::GameEventReward, PopupOfGameEventReward},
};

}

void UserMessageService::HandleMessage(const backend::BackendUserMessage& record) {
    auto& logger = core::Logger<UserMessageService>();
    const auto type = engine::EnumFromName<EMessageType>(record.messageType);
    if (!type) return logger.LogException("ParseMessageException", "Failed to parse message: {0}", record.messageId);
    const auto handler = std::ranges::find(messageHandlers, *type, &MessageHandler::type);
    if (handler == std::end(messageHandlers))
        return logger.LogWarning("Unhandled MessageType: {0}", record.messageType);
    if (record.read) return logger.LogDebug("Message {0} already read!", record.messageId);
    const auto menu = GetService<meta::MenuActionService>();
    // Creates an empty handle for a new id. The reference stays valid, so the handle can be stored
    // through it below.
    meta::MenuActionHandle& waiting = popups[record.messageId];
    // If an answer holds the same unread message twice, the second one stops here. Once the popup
    // is no longer waiting, a message that is still unread can be scheduled again.
    if (menu->GetActionState(waiting) == meta::EMenuActionState::Scheduled) return;
    logger.LogDebug("Scheduling Message {0}!", record.messageId);
    if (const Popup popup = handler->makePopup(UserMessage(record))) {
        waiting = menu->ScheduleAction(meta::OpenDialogMenuAction::Create<ui::PopupDialog>(popup));
    }
}

void UserMessageService::OnReceivedNewMessages(const backend::BackendMessages& messages) {
    for (const auto& record : messages.userMessages) HandleMessage(record);
}

}
