/*
 * Binds the social record and its nested rating record to JSON keys. Describe hands a Fields
 * object pairs of a key and a pointer to member, so the type of a value follows from the member's
 * declaration in the header. The key is a plain string, so renaming a member in C++ leaves the
 * stored name as it was.
 */
#include "common/player/records/SocialRecords.h"

namespace Common {

void AppRateData::Describe(Fields<AppRateData>& f) {
  f("AppRatedTime", &AppRateData::AppRatedTime);
  f("AppRatedWheels", &AppRateData::AppRatedWheels);
  f("WasRecognitionShown", &AppRateData::WasRecognitionShown);
}
void SocialData::Describe(Fields<SocialData>& f) {
  f("InvitedTodayWhatsapp", &SocialData::InvitedTodayWhatsapp);
  f("InvitedTodayMail", &SocialData::InvitedTodayMail);
  f("InvitedTodayMessenger", &SocialData::InvitedTodayMessenger);
  f("InvitedTodaySMS", &SocialData::InvitedTodaySMS);
  f("LikedFacebook", &SocialData::LikedFacebook);
  f("FacebookWasLoggedIn", &SocialData::FacebookWasLoggedIn);
  f("FacebookLoginRewardReceived", &SocialData::FacebookLoginRewardReceived);
  f("NumberOfFacebookRequestsSent", &SocialData::NumberOfFacebookRequestsSent);
  f("FacebookRequestSentTimestamp", &SocialData::FacebookRequestSentTimestamp);
  f("NumberOfFacebookRequestsReceived", &SocialData::NumberOfFacebookRequestsReceived);
  f("SupportContactedLastTimestamp", &SocialData::SupportContactedLastTimestamp);
  f("IsAppRated", &SocialData::IsAppRated);
  // Registered without Write::NotNull, unlike the Ref fields of the tournament, tutorial and wheel
  // records.
  f("AppRatedData", &SocialData::AppRatedData);
}

}  // namespace Common
