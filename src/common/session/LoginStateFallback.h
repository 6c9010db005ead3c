#pragma once
#include "base/Container.h"
#include "common/session/Session.h"

namespace Common {

struct NeverLoggedIn : ILoginState, IUserSessionNotifier {
  bool IsLoggedIn() const override { return false; }
};

inline void InstallLoginStateFallback(Container& container) {
  container.Bind<NeverLoggedIn>().As<ILoginState, IUserSessionNotifier>().Single().Fallback();
}

}  // namespace Common
