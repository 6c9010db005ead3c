#pragma once
#include "net/user/IAuthorizationContextProvider.h"

/// For tests: a player who has logged in.
struct LoggedIn : Object, UserService::IAuthorizationContextProvider {
  bool IsDone = true;
  Context AuthorizationContext() override { return std::make_shared<UserService::AuthorizationContext>(); }
  bool IsLoggedIn(bool) const override { return IsDone; }
  bool IsLoggedIn(const UserService::IAuthenticator&, bool) const override { return IsDone; }
  void CreateContext(UserService::AuthorizationContext) override {}
  void ResetSessionToken() override {}
  void RemoveContext() override {}
  bool TryUpdateContext(const Context&, UserService::Token, UserService::Token, UserService::OptionalText) override {
    return false;
  }
  bool TryRemoveContext(const Context&) override { return false; }
};
