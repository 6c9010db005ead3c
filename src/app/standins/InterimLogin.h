#pragma once

class Container;

namespace Common {

/// Logs in as the local services' one guest, and starts what needs a session.
// LATER(login): goes with the real login, and so does localservices/InterimLogin.cpp.
void InstallInterimLogin(Container& container);

}  // namespace Common
