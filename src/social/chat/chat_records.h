#pragma once

namespace quintara::social {

// Gives the records that travel through the chat their codes in sdk::CustomTypes.
void RegisterChatRecords();

}
