#include "net/user/RegistrationApis.h"

#include <fmt/format.h>

#include "net/user/RegistrationErrorCodes.h"

namespace UserService {

void RegistrationResponse::Describe(Fields<RegistrationResponse>& f) {
  f("loginToken", &RegistrationResponse::LoginToken);
  f("firstRegistration", &RegistrationResponse::FirstRegistration);
  f("installationToken", &RegistrationResponse::InstallationToken);
}

/// A type that this version doesn't know must not keep the player from connecting.
struct ConnectEvaluationResponse {
  bool ConnectAvailable = false;
  JsonText ConnectType;
  static void Describe(Fields<ConnectEvaluationResponse>& f) {
    f("connectAvailable", &ConnectEvaluationResponse::ConnectAvailable);
    f("connectType", &ConnectEvaluationResponse::ConnectType);
  }
};

void ConnectResult::Describe(Fields<ConnectResult>& f) { f("connectResult", &ConnectResult::ConnectType); }

static std::string Filled(std::string_view pattern, std::string_view value) {
  return fmt::format(fmt::runtime(pattern), value);
}

// ---- devices

TextMembers MobileUserRegistrationServiceApi::IdentityOf(const OptionalText& clientType,
                                                         const AuthenticationContext& device) const {
  TextMembers identity{{"clientTypeName", clientType}, {"guid", device.Guid}};
  if (Client().Platform != Platform::Uwp) identity.emplace_back(PlatformIdName(Client().Platform), device.PlatformId);
  identity.emplace_back("idForAdvertiser", device.IdForAdvertiser);
  return identity;
}

MobileUserRegistrationServiceApi::Call MobileUserRegistrationServiceApi::MakeCall(std::string_view operation,
                                                                                  std::string_view path,
                                                                                  const TextMembers& identity) const {
  auto* platform = Client().Platform == Platform::Ios   ? "Apple"
                   : Client().Platform == Platform::Uwp ? "Windows"
                                                        : "Android";
  Call call{.MethodName = Filled(operation, platform) + "Async",
            .Path = "/mobile-user-registration-service/" + Filled(path, Http::ToLowerAscii(platform)),
            .Codes = kStandaloneCodes,
            .Event = "Standalone" + Filled(operation, platform) + "Call"};
  for (auto [name, value] : identity) {
    name[0] = char(std::toupper(name[0]));
    call.Values[name] = value;
  }
  return call;
}

Task<RegistrationResponse> MobileUserRegistrationServiceApi::RegistrationAsync(const OptionalText& clientType,
                                                                               const AuthenticationContext& device,
                                                                               const OptionalText& installationToken,
                                                                               CancellationToken token) {
  auto body = IdentityOf(clientType, device);
  auto call = MakeCall("Registration{}", "migration/registration/{}", body);
  body.emplace_back("installationToken", installationToken);
  call.Body = ToJsonObject(body);
  return SendFor<RegistrationResponse>(std::move(call), token);
}

Task<> MobileUserRegistrationServiceApi::DeleteCredentialAsync(const OptionalText& clientType,
                                                               const AuthenticationContext& device,
                                                               CancellationToken token) {
  auto query = IdentityOf(clientType, device);
  if (Client().Platform == Platform::Uwp) query.emplace(query.begin() + 1, "udid", device.PlatformId);
  auto call = MakeCall("Delete{}Credential", "secure/registration/{}", query);
  for (auto* separator = "?"; auto& [name, value] : query) {
    call.Path += std::exchange(separator, "&") + name + "=" + Http::UriUtil::Encode(value.value_or(""));
  }
  call.Method = Http::HttpMethod::Delete;
  call.IsAuthorized = true;
  return Send(std::move(call), token);
}

Task<> MobileUserRegistrationServiceApi::ForceLinkAsync(const OptionalText& clientType,
                                                        const AuthenticationContext& device, CancellationToken token) {
  auto body = IdentityOf(clientType, device);
  auto call = MakeCall("ForceLink{}", "secure/{}/forceLink", body);
  if (Client().Platform == Platform::Uwp) body.emplace(body.begin() + 1, "udid", std::nullopt);
  call.Body = ToJsonObject(body);
  call.IsAuthorized = true;
  return Send(std::move(call), token);
}

// ---- installations

Task<RegistrationResponse> InstallationTokenUserRegistrationServiceApi::RegisterAsync(CancellationToken token) {
  return SendFor<RegistrationResponse>({.MethodName = "RegisterAsync",
                                        .Path = "/installation-id-user-registration-service/public/v1/registration",
                                        .Codes = kInstallationCodes,
                                        .Event = "InstallationTokenUserRegisterCall"},
                                       token);
}

Task<RegistrationResponse> InstallationTokenUserRegistrationServiceApi::RefreshInstallationTokenAsync(
    const std::string& installationToken, CancellationToken token) {
  return SendFor<RegistrationResponse>(
      {.MethodName = "RefreshInstallationTokenAsync",
       .Path = "/installation-id-user-registration-service/public/v1/registration/refresh",
       .Body = ToJsonObject({{"installationToken", installationToken}}),
       .Codes = kInstallationCodes,
       .Event = "InstallationTokenUserRefreshInstallationTokenCall"},
      token);
}

Task<> InstallationTokenUserRegistrationServiceApi::ForceLinkConnectAsync(const std::string& installationToken,
                                                                          CancellationToken token) {
  return Send({.MethodName = "ForceLinkConnectAsync",
               .Path = "/installation-id-user-registration-service/public/v1/connect/force",
               .Body = ToJsonObject({{"installationToken", installationToken}}),
               .IsAuthorized = true,
               .Codes = kInstallationCodes,
               .Event = "InstallationTokenForceLinkConnectCall"},
              token);
}

// ---- accounts outside the game

const AccountEndpoints AccountEndpoints::FacebookAccessToken{
    "/facebook-user-registration-service/registration/{}/accesstoken",
    "/facebook-user-registration-service/v2/connect/{}/accesstoken",
    "/facebook-user-registration-service/v2/connect/{}/evaluation/accesstoken",
    "facebookAccessToken",
    "facebookAccessToken",
    &Common::ApplicationName::FacebookName,
    "Facebook {}WithAccessTokenAsync",
    "FacebookUser{}WithAccessTokenCall",
    true,
    kFacebookCodes};
const AccountEndpoints AccountEndpoints::FacebookSignedRequest{
    "/facebook-user-registration-service/registration/{}/signedrequest",
    "/facebook-user-registration-service/v2/connect/{}/signedrequest",
    "/facebook-user-registration-service/v2/connect/{}/evaluation/signedrequest",
    "facebookSignedRequest",
    "facebookSignedRequest",
    &Common::ApplicationName::FacebookName,
    "Facebook {}WithSignedRequestAsync",
    "FacebookUser{}WithSignedRequestCall",
    true,
    kFacebookCodes};
const AccountEndpoints AccountEndpoints::FacebookLimitedLogin{
    "/facebook-user-registration-service/registration/{}/openid",
    "/facebook-user-registration-service/v2/connect/{}/openid",
    "/facebook-user-registration-service/v2/connect/{}/evaluation/openid",
    "facebookOpenIdToken",
    "facebookOpenIdToken",
    &Common::ApplicationName::FacebookName,
    "Facebook {}WithLimitedLoginTokenAsync",
    "FacebookUser{}WithLimitedLoginTokenCall",
    true,
    kFacebookCodes};
const AccountEndpoints AccountEndpoints::Google{"/google-user-registration-service/registration/{}/idtoken",
                                                "/google-user-registration-service/connect/{}/idtoken",
                                                "/google-user-registration-service/connect/{}/evaluation/idtoken",
                                                "idToken",
                                                "idToken",
                                                &Common::ApplicationName::GoogleName,
                                                "{}WithIdTokenAsync",
                                                "GoogleUser{}WithIdTokenCall",
                                                false,
                                                kGoogleCodes};
const AccountEndpoints AccountEndpoints::Apple{"/appleid-user-registration-service/registration/{}/identitytoken",
                                               "/appleid-user-registration-service/connect/{}/identitytoken",
                                               "/appleid-user-registration-service/connect/{}/evaluation/identitytoken",
                                               "identityToken",
                                               "identityToken",
                                               &Common::ApplicationName::AppleName,
                                               "{}WithIdTokenAsync",
                                               "AppleUser{}WithIdTokenCall",
                                               false,
                                               kAppleCodes};
const AccountEndpoints AccountEndpoints::OneConnect{"/one-user-registration-service/registration",
                                                    "/one-user-registration-service/v2/connect",
                                                    "/one-user-registration-service/v2/connect/evaluation",
                                                    "accessToken",
                                                    "oneAccessToken",
                                                    nullptr,
                                                    "OneConnect {}Async",
                                                    "OneUser{}Call",
                                                    true,
                                                    kOneConnectCodes};

AccountRegistrationServiceApi::Call AccountRegistrationServiceApi::MakeCall(const AccountEndpoints& of,
                                                                            const char* verb, const char* path) const {
  Call call{.MethodName = Filled(of.MethodName, verb),
            .Path = path,
            .WrapsNoResponse = of.WrapsNoResponse,
            .Codes = of.Codes,
            .Event = Filled(of.Event, verb)};
  if (of.Application) {
    auto& application = Client().ApplicationNames.*of.Application;
    call.Path = Filled(path, application);
    call.Values["ApplicationName"] = application;
  }
  return call;
}

Task<RegistrationResponse> AccountRegistrationServiceApi::RegisterAsync(const AccountEndpoints& of,
                                                                        const OptionalText& credential,
                                                                        CancellationToken token) {
  auto call = MakeCall(of, "Register", of.RegisterPath);
  call.Body = ToJsonObject({{of.RegisterMember, credential}});
  return SendFor<RegistrationResponse>(std::move(call), token);
}

Task<> AccountRegistrationServiceApi::ConnectAsync(const AccountEndpoints& of, const OptionalText& credential,
                                                   CancellationToken token) {
  auto call = MakeCall(of, "Connect", of.ConnectPath);
  call.Body = ToJsonObject({{of.ConnectMember, credential}});
  call.IsAuthorized = true;
  return Send(std::move(call), token);
}

Task<ConnectEvaluationResult> AccountRegistrationServiceApi::EvaluateConnectAsync(const AccountEndpoints& of,
                                                                                  const OptionalText& credential,
                                                                                  CancellationToken token) {
  auto call = MakeCall(of, "EvaluateConnect", of.EvaluatePath);
  call.Path += fmt::format("?{}={}", of.ConnectMember, Http::UriUtil::Encode(credential.value_or("")));
  call.Method = Http::HttpMethod::Get;
  call.IsAuthorized = true;
  auto response = co_await SendFor<ConnectEvaluationResponse>(std::move(call), token);
  auto type = Http::ToLowerAscii(response.ConnectType.Text);
  bool isLink = type == "1" || type.contains("link");
  co_return {response.ConnectAvailable, isLink ? Common::ConnectType::Link : Common::ConnectType::Merge};
}

// ---- external credentials

Task<RegistrationResponse> ExternalUserRegistrationApiService::RegisterWithExternalTokenAsync(
    const OptionalText& externalToken, CancellationToken token) {
  return SendFor<RegistrationResponse>(
      {.MethodName = "RegisterWithExternalTokenAsync",
       .Path = "/external-user-registration-service/public/registration/external-token",
       .Body = ToJsonObject({{"externalToken", externalToken}}),
       .Codes = kExternalCodes,
       .Event = "ExternalUserRegisterWithExternalTokenCall"},
      token);
}

Task<ConnectResult> ExternalUserRegistrationApiService::ConnectWithExternalTokenAsync(const OptionalText& externalToken,
                                                                                      CancellationToken token) {
  return SendFor<ConnectResult>({.MethodName = "ConnectWithExternalTokenAsync",
                                 .Path = "/external-user-registration-service/public/v2/connect",
                                 .Body = ToJsonObject({{"externalToken", externalToken}}),
                                 .IsAuthorized = true,
                                 .Codes = kExternalCodes,
                                 .Event = "ExternalUserConnectCall"},
                                token);
}

Task<> ExternalUserRegistrationApiService::ConnectWithExternalIdAsync(const OptionalText& externalId,
                                                                      CancellationToken token) {
  return Send({.MethodName = "ConnectWithExternalIdAsync",
               .Path = "/external-user-registration-service/public/connect",
               .Body = ToJsonObject({{"externalId", externalId}}),
               .IsAuthorized = true,
               .Codes = kExternalCodes,
               .Event = "ExternalUserConnectCall",
               .Values = {{"ExternalId", externalId}}},
              token);
}

}  // namespace UserService
