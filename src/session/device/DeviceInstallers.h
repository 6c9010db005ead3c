#pragma once

class Container;

// The kits are the desktop's stand-ins, bound as fallbacks: a device's build binds its own.
namespace Features::Device {

/// Also sends the events about the application's start, focus and origin.
void InstallAttribution(Container& container);
void InstallMarketingMilestones(Container& container);
void InstallAnalyticsKit(Container& container);
void InstallReminders(Container& container);
void InstallPushNotifications(Container& container);
void InstallCrashReporting(Container& container);
void InstallHangReports(Container& container);
/// Installs the events about root states too.
void InstallApplicationMetrics(Container& container);

}  // namespace Features::Device
