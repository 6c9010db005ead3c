/*
 * Declares the installer that binds messaging and its start row.
 */
#pragma once

class Container;

namespace Common::Messaging {

void InstallMessaging(Container& container);

}  // namespace Common::Messaging
