#pragma once
#include "base/Event.h"

namespace Common {

/// Asks the repositories to write what changed.
class IRequestSaveNotifier {
 public:
  virtual ~IRequestSaveNotifier() = default;
  /// With true they must have written when they return: the program may end right after.
  Event<bool> SaveRequested;
  /// Everything is saved that can be: a record that fails doesn't hold up the others.
  void RequestSave(bool sync = false) { SaveRequested.SafeInvoke(sync); }
};

/// Asks also when the application goes to the background and when it quits.
class RequestSaveNotifier : public Object, public IRequestSaveNotifier {
 public:
  RequestSaveNotifier();

 private:
  Subscription _paused, _quitting;
};

struct ISaveRepository {
  virtual ~ISaveRepository() = default;
  virtual bool NeedSave() const = 0;
  virtual void SetNeedSave(bool needSave) = 0;
};

}  // namespace Common
