#include "localservices/Backend.h"

namespace LocalServices {

/// Support logs and hang reports are accepted and dropped.
void AddSupportSinks(Backend& backend) {
  auto takes = [](std::string mediaType) {
    return [mediaType](Call& call) -> Json {
      if (call.Bytes(mediaType).empty()) throw Refusal::Complaint("the body is empty");
      return {};
    };
  };
  backend.Post("brm-support-service/public/logs", takes("application/json"));
  backend.Post("brm-support-service/unauthenticated/logs", takes("application/json"), Access::Open);
  backend.Post("brm-anr-reporting-service/authenticated/public/anr/events", takes("text/plain"));
  backend.Post("brm-anr-reporting-service/non-authenticated/public/anr/events", takes("text/plain"), Access::Open);
}

}  // namespace LocalServices
