/*
 * Reports an error in two places: as a line in the "Global" log, and as an event that the factory
 * fills with the common fields and the stream sends as authorized.
 */
#include "common/analytics/CommonAnalytics.h"

#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"

namespace Common {

void CommonAnalytics::SendAndLogErrorReport(ErrorCode errorCode, const std::string& message, const std::string& context,
                                            LogLevel logLevel) const {
  GetLogger("Global")->Log(
      logLevel, "ERROR REPORT: code=" + ToText(errorCode) + ", context=" + context + ", message = " + message);
  // The event carries the code as its number, 1 for FIREBASE_FUNCTION_BAD_RESPONSE, and not the
  // log level.
  _zebEventStream->SendAuthorized(_eventFactory->Create(CommonEventNames::ErrorReport)
                                      .With(CommonEventFields::ErrorCode, int(errorCode))
                                      .With(CommonEventFields::Context, context)
                                      .With(CommonEventFields::Message, message));
}

}  // namespace Common
