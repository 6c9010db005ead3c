#pragma once
class Container;

namespace Common::Account {
/// Puts the sign-in buttons on the map's canvas, and lets the hub answer them.
void InstallSocialButtons(Container& container);
}  // namespace Common::Account
