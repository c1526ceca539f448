/*
 * Declares the registration of the bot classes, which RegisterClasses calls.
 */
#pragma once

namespace quintara::match {

void RegisterBotClasses();

}
