/*
 * Names the texts of the local reminders as constants, which NotificationsScheduler translates
 * once when it initializes and then reuses for each batch it schedules.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Notification {
// The four daily bonus bodies are interchangeable: the scheduler draws one at random for each
// daily reminder, so their numbers set no order.
inline constexpr Term DailyBonusNotificationBodyFirstText{"DailyBonusNotificationBodyFirstText", "Notification"};
inline constexpr Term DailyBonusNotificationBodyFourthText{"DailyBonusNotificationBodyFourthText", "Notification"};
inline constexpr Term DailyBonusNotificationBodySecondText{"DailyBonusNotificationBodySecondText", "Notification"};
inline constexpr Term DailyBonusNotificationBodyThirdText{"DailyBonusNotificationBodyThirdText", "Notification"};
inline constexpr Term HarvestBonusNotificationBodyText{"HarvestBonusNotificationBodyText", "Notification"};
inline constexpr Term NotificationHeadText{"NotificationHeadText", "Notification"};
inline constexpr Term OverdueNotificationBodyText{"OverdueNotificationBodyText", "Notification"};
}  // namespace Common::Localization::Notification
