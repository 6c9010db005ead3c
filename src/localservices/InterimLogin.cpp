#include "localservices/Backend.h"

namespace LocalServices {

// LATER(login): the login service takes the place of this file. Until then everybody is one guest.
void AddInterimLogin(Backend& backend) {
  auto logIn = [&backend](Call& call) -> Json {
    auto token = backend.Sessions.IssueSessionToken("1000001", "interim", "deviceId", call.Now);
    return {{"userId", "1000001"}, {"sessionId", "interim"}, {"sessionToken", token}};
  };
  backend.Post("interim-login/guest", logIn, Access::Open);
}

}  // namespace LocalServices
