/*
 * Declares the installer that binds the profile client and its wrapper.
 */
#pragma once
class Container;

namespace Common::Profile {
void InstallUserProfile(Container& container);
}
