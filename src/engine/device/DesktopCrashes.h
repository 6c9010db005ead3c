#pragma once
#include "engine/device/Kits.h"

namespace Engine {

/// A fatal signal leaves a file in the persistent folder, from which the next start makes its report. Reports are only
/// kept in memory. One at a time.
class DesktopCrashes : public ICrashKit {
 public:
  static constexpr auto kMarkFile = "crashed";

  struct KeptReport {
    ErrorReport Report;
    std::vector<ErrorAttachment> Attachments;
  };
  std::vector<KeptReport> Reports;
  std::string UserId;

  ~DesktopCrashes() override;
  void Start(const std::string& appSecret) override;
  std::optional<ErrorReport> LastCrashReport() const override { return _lastCrash; }
  void SetUserId(const std::string& userId) override { UserId = userId; }
  /// Such a failure aborts the program, and that is one of the signals.
  void ReportUnhandledExceptions() override {}

  void Send(const ErrorReport& report);

 private:
  std::optional<ErrorReport> _lastCrash;
  bool _isWatching = false;
};

}  // namespace Engine
