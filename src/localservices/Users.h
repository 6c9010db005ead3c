#pragma once
#include <string>
#include <vector>

#include "localservices/Backend.h"

namespace LocalServices {

struct Credential {
  std::string Type;  ///< "deviceId", "facebookId" or "appleId"
  std::string Value;

  static Credential OfDevice(const std::string& guid);
};

/// The users and their credentials, for the services that register, connect and log in. A credential belongs to one
/// user at most.
class Users {
 public:
  explicit Users(Backend& backend) : _backend(backend) {}

  /// Empty when the credential has no user.
  std::string UserOf(const Credential& credential) const;
  std::vector<Credential> CredentialsOf(const std::string& userId) const;
  /// Takes the credential from its former user.
  void Link(const Credential& credential, const std::string& userId) const;
  void Unlink(const Credential& credential) const;

  /// The answer to a registration; a credential without a user gets a new one.
  Json Register(const Credential& credential, Time now) const;
  /// The device that an installation token was made for. Throws the refusal where the token isn't ours.
  Credential DeviceOf(const std::string& installationToken) const;

  /// Frees the user's credentials. The next renewal of a session tells the client to erase the player.
  void Delete(const std::string& userId) const;
  bool IsDeleted(const std::string& userId) const;

 private:
  Backend& _backend;
};

}  // namespace LocalServices
