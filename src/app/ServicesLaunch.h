#pragma once
#include "common/settings/ProjectConstants.h"
#include "net/http/HttpInstallers.h"

namespace Common {

/// Which services this run of the game talks to, and how.
struct ServicesLaunch {
  std::string BaseUrl = ProjectConstants::ServicesUrl;
  Http::Connection Connection;
  int Level = 0;  ///< a tester's: the player is moved there; 0: left alone
  /// A tester's: the privacy policy counts as accepted. A level implies it, as later maps need the services.
  bool SkipsPrivacyPopup = false;
  std::string Link = {};         ///< that opened the game; empty: none did
  bool SkipsMapLessons = false;  ///< for tests of other things
  bool SkipsGifts = false;       ///< the same for the map's wheels and the daily goodies
};

}  // namespace Common
