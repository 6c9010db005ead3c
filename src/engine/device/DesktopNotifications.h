#pragma once
#include <map>

#include "engine/device/Device.h"

namespace Engine {

/// A desktop reminds nobody once the program has ended, so notifications are only kept: to be looked at by tests and
/// developers.
class DesktopNotifications : public Object, public INotifications {
 public:
  std::map<int, Notification> Waiting;
  std::string Opened;

  void Schedule(Notification notification) override { Waiting[notification.Id] = std::move(notification); }
  void Cancel(int id) override { Waiting.erase(id); }
  std::string OpenedWith() const override { return Opened; }
};

}  // namespace Engine
