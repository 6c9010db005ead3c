#pragma once

class Container;

namespace Features::Compliance {

void InstallConsent(Container& container);
void InstallAgeGate(Container& container);
void InstallUserBan(Container& container);
void InstallSelfExclusion(Container& container);
void InstallUserDeletion(Container& container);
/// The contact form, the support's log and restores.
void InstallSupportService(Container& container);

}  // namespace Features::Compliance
