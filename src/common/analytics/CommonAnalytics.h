/*
 * Declares the error codes and the class that reports them. CommonAnalytics holds a factory, which
 * makes the event, and a stream, which sends it.
 */
#pragma once
#include "base/Log.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"

namespace Common {

// The numbers are sent in events, so they must keep their meaning. They count on from 1 to 19 by
// position: a code inserted in the middle would shift all those after it, while one added at the
// end changes none.
enum class ErrorCode {
  FIREBASE_FUNCTION_BAD_RESPONSE = 1,
  IAP_UNREGISTERED_PRODUCT_ON_PURCHASE,
  IAP_INVALID_PRODUCT_ON_PURCHASE,
  IAP_INCORRECT_STATE_OF_PRODUCT_ON_PURCHASE,
  IAP_STORE_PRODUCT_INITIALIZATION_FAILED,
  IAP_UNRECOVERABLE_PURCHASED_PRODUCT,
  IAP_STORE_PRODUCT_HAS_PURCHASE_ERROR_STATE_ON_START_OF_PURCHASE,
  IAP_USER_TRIED_TO_START_PURCHASE_WHEN_ANOTHER_IS_IN_PROCESS,
  IAP_UNKNOWN_ORIGIN_OF_PRODUCT_FOR_PURCHASE,
  IAP_APP_STORE_CONTROL_CANNOT_HANDLE_PURCHASES,
  RM_RESOURCE_COULDNT_BE_LOADED,
  RM_RESOURCE_ISNOT_IMAGE,
  MISSION_NOT_SUPPORTED,
  MISSIONS_FETCH_FAILED,
  TOO_FREQUENT_SAVE_GAME_CALLS,
  PROVIDER_NAME_NOT_FOUND,
  IAP_START_PURCHASING_FAILED,
  CONSUME_FAILED_PRODUCT_IS_NULL,
  CONSUME_FAILED_LOCAL_DATA_IS_NULL,
};

/// Reports failures that somebody should look at.
class CommonAnalytics : public Object {
 public:
  CommonAnalytics(Ref<IAnalyticsStream> stream, Ref<CommonEventFactory> events)
      : _zebEventStream(stream), _eventFactory(events) {}
  // The level applies to the log line alone; the event is sent whatever the level is.
  void SendAndLogErrorReport(ErrorCode errorCode, const std::string& message, const std::string& context,
                             LogLevel logLevel = LogLevel::Error) const;

 private:
  Ref<IAnalyticsStream> _zebEventStream;
  Ref<CommonEventFactory> _eventFactory;
};

}  // namespace Common
