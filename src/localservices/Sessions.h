#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// The tokens of the services. A user has one session at a time: that of the token issued last.
class Sessions {
 public:
  static constexpr Time kLifetime = kHour;

  /// With `isTakenOver` another device takes over the first session of this run.
  Sessions(Store& store, bool isTakenOver);

  /// The session becomes the user's one; the tokens of any other are answered with -1101 from now on.
  std::string IssueSessionToken(const std::string& userId, const std::string& sessionId,
                                const std::string& credentialType, Time now);
  /// The user's session tokens are answered with -1106 from now on, so that the client fetches a new one.
  void Expire(const std::string& userId);
  /// Tells the call who has sent it, or throws the 401.
  void Authenticate(Call& call);

  /// These make and read the other kinds of token. Claims are null where the token isn't ours.
  std::string Sign(const Json& claims) const;
  Json Verify(std::string_view token) const;

 private:
  Json Current(const std::string& userId);

  Store& _store;
  std::string _secret;
  bool _isTakenOver;
};

}  // namespace LocalServices
