/*
 * Declares the one call that binds the rewarded videos.
 */
#pragma once
class Container;

namespace Common::VideoAdService {
void InstallVideoAds(Container& container);
}
