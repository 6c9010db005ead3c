/*
 * Holds what the player did with invitations, Facebook and app rating as plain values with
 * defaults, and leaves the JSON mapping to a static Describe in each type.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

struct AppRateData : JsonData {
  std::int64_t AppRatedTime = 0, AppRatedWheels = 0;
  bool WasRecognitionShown = false;
  static void Describe(Fields<AppRateData>& f);
};
struct SocialData : JsonData {
  bool InvitedTodayWhatsapp = false, InvitedTodayMail = false, InvitedTodayMessenger = false, InvitedTodaySMS = false,
       LikedFacebook = false, FacebookWasLoggedIn = false, FacebookLoginRewardReceived = false;
  std::int64_t NumberOfFacebookRequestsSent = 0;
  double FacebookRequestSentTimestamp = 0;
  std::int64_t NumberOfFacebookRequestsReceived = 0;
  double SupportContactedLastTimestamp = 0;
  bool IsAppRated = false;
  // Nothing here ties this Ref to IsAppRated, so changing one leaves the other as it was.
  Ref<AppRateData> AppRatedData;
  static void Describe(Fields<SocialData>& f);
};

}  // namespace Common
