#include "net/user/LoginServiceApi.h"

#include <charconv>
#include <cmath>

#include "base/WallClock.h"

namespace UserService {

/// The first line is for logins alone: renewals begin with the second.
static constexpr ErrorCode kLoginCodes[] = {
    Maps<LoginTokenExpiredException>("10101"),
    Maps<InvalidClientInputException>("10100"),
    Maps<TokenExpiredException>("10101"),
    Maps<UserIsBannedException>("10102"),
    Maps<RestrictedLoginException>("10103"),
    Maps<InvalidTokenException>("10104"),
    Maps<DataCenterMismatchException>("10105"),
    Maps<LastLoginDataNotFoundException>("10106"),
    Maps<UnknownClientTypeException>("10107"),
    Maps<UnsupportedClientVersionException>("10108"),
    Maps<InvalidTimeZoneFormatException>("10109"),
    Maps<InvalidLanguageFormatException>("10110"),
    Maps<UnknownPlatformTypeNameException>("10111"),
    Maps<UnknownContainerTypeNameException>("10112"),
    Maps<UnknownMarketTypeNameException>("10113"),
    Maps<UserIsDeletedException>("10114"),
    Maps<UserIsSelfExcludedException>("10115"),
    Maps<ConsentRequiredException>("10116"),
    Maps<ConsentDeclinedException>("10117"),
    Maps<UnhandledException>("10999"),
};

static constexpr ErrorCode kConsentCodes[] = {
    Maps<InvalidClientInputException>("10100"),
    Maps<LoginTokenExpiredException>("10101"),
    Maps<InvalidTokenException>("10102"),
    Maps<ConsentApplicationNotFoundException>("10103"),
    Maps<MissingRequiredParameterException>("10104"),
    Maps<NotConfiguredParametersException>("10105"),
    Maps<InvalidParameterValueException>("10106"),
    Maps<CountryCodeException>("10107"),
    Maps<ConsentDeclinedException>("10108"),
    Maps<ConsentRequiredException>("10109"),
    Maps<ConsentAlreadyExistsException>("10110"),
    Maps<AgeOutOfRangeException>("10111"),
    Maps<UnhandledException>("10999"),
};

namespace {
struct LoginResponseBody {
  std::string SessionToken, RefreshToken;
  OptionalText UserReferenceId;
  static void Describe(Fields<LoginResponseBody>& f) {
    f("sessionToken", &LoginResponseBody::SessionToken);
    f("refreshToken", &LoginResponseBody::RefreshToken);
    f("userReferenceId", &LoginResponseBody::UserReferenceId);
  }
};

/// A token without a number in the header never expires.
Token::Moment GetTokenExpirationTime(const Http::HttpResponse& response, const char* header) {
  auto* values = response.TryGetHeader(header);
  if (!values) return Token::kNever;
  auto& text = values->front();
  double seconds = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
  if (error != std::errc() || end != text.data() + text.size() || std::isnan(seconds)) return Token::kNever;
  auto now = time_point_cast<Token::Moment::duration>(WallClock().UtcNow());
  if (std::abs(seconds) * 1000 > double((Token::kNever - now).count())) throw ArgumentOutOfRange(header, text);
  return now + std::chrono::milliseconds(std::llround(seconds * 1000));
}

std::string ConsentRequestBody(const std::string& loginToken, const std::string& parameters) {
  return R"({"loginToken":)" + ToJson(loginToken) + R"(,"parameters":)" + parameters + "}";
}
}  // namespace

LoginServiceApi::Call LoginServiceApi::MakeCall(const std::string& operation, std::string path,
                                                const Parameters& client, const TextMembers& credential) {
  TextMembers body;
  auto clientText = ToJson(client);
  ReadJson(clientText, [&](JsonReader& fields) {
    fields.Members([&](JsonReader& value, std::string_view name) { body.emplace_back(name, value.Text()); });
  });
  body.insert(body.end(), credential.begin(), credential.end());
  auto check = [client, credential] {
    for (auto& [name, value] : credential) {
      if (value->empty()) throw ArgumentNull(name);
    }
    client.Validate();
  };
  return {.MethodName = operation + "Async",
          .Path = std::move(path),
          .Body = ToJsonObject(body),
          .WithCredentials = operation.ends_with("Web"),
          .WrapsNoResponse = true,
          .Codes = std::span(kLoginCodes).subspan(operation.starts_with("Login") ? 0 : 1),
          .Check = check,
          .Event = operation + "Call",
          .Values = {{"ClientInformation", clientText}},
          .ReportsPathOnly = true};
}

Task<LoginResponse> LoginServiceApi::SendForTokens(Call call, CancellationToken token) {
  LoginResponse login;
  co_await Send(std::move(call), token, [&](const Http::HttpResponse& response) {
    auto body = Parse<LoginResponseBody>(response);
    if (body.SessionToken.empty())
      throw Http::InvalidApiResponseException(response, "The answer has no session token.");
    login = {{body.SessionToken, GetTokenExpirationTime(response, "X-SessionToken-Ttl")},
             {body.RefreshToken, GetTokenExpirationTime(response, "X-RefreshToken-Ttl")},
             body.UserReferenceId};
  });
  co_return login;
}

Task<LoginResponse> LoginServiceApi::LoginAsync(std::string loginToken, Parameters client, CancellationToken token) {
  return SendForTokens(MakeCall("Login", "/login-service/v2/login/mobile", client, {{"loginToken", loginToken}}),
                       token);
}

Task<> LoginServiceApi::LoginWebAsync(std::string loginToken, Parameters client, CancellationToken token) {
  return Send(MakeCall("LoginWeb", "/login-service/v2/login/web", client, {{"loginToken", loginToken}}), token);
}

Task<LoginResponse> LoginServiceApi::RefreshAsync(std::string refreshToken, Parameters client,
                                                  CancellationToken token) {
  return SendForTokens(
      MakeCall("Refresh", "/login-service/v2/refresh/mobile", client, {{"refreshToken", refreshToken}}), token);
}

Task<> LoginServiceApi::RefreshWebAsync(Parameters client, CancellationToken token) {
  return Send(MakeCall("RefreshWeb", "/login-service/v2/refresh/web", client, {}), token);
}

// ---- consents

void Consent::Describe(Fields<Consent>& f) {
  f("consent", &Consent::Name);
  f("status", &Consent::Status);
}

void ConsentResponse::Describe(Fields<ConsentResponse>& f) { f("consents", &ConsentResponse::Consents); }

std::string ConsentResponse::AgeConsentStatus() const {
  auto found = std::ranges::find(Consents, "age-consent", &Consent::Name);
  return found == Consents.end() ? "" : Http::ToLowerAscii(found->Status);
}

Task<> ConsentServiceApi::SaveUserConsentAnswerAsync(const std::string& loginToken, std::int32_t age,
                                                     CancellationToken token) {
  return Send({.MethodName = "SaveUserConsentAnswerAsync",
               .Path = "/consents/public/age-consent",
               .Body = ConsentRequestBody(loginToken, R"({"age":)" + std::to_string(age) + "}"),
               .WrapsNoResponse = true,
               .Codes = kConsentCodes},
              token);
}

Task<ConsentResponse> ConsentServiceApi::GetConsentInfoAsync(const std::string& loginToken, CancellationToken token) {
  return SendFor<ConsentResponse>({.MethodName = "GetConsentInfoAsync",
                                   .Path = "/consents/public/",
                                   .Body = ConsentRequestBody(loginToken, "null"),
                                   .WrapsNoResponse = true,
                                   .Codes = kConsentCodes},
                                  token);
}

// ---- the user

void UserResponse::Describe(Fields<UserResponse>& f) {
  f("userId", &UserResponse::UserId);
  f("sessionId", &UserResponse::SessionId);
  f("credentialType", &UserResponse::CredentialType);
  f("credentialValue", &UserResponse::CredentialValue);
  f("activeCredentialTypes", &UserResponse::ActiveCredentialTypes);
}

Task<UserResponse> UserInfoServiceApi::GetUserInfoAsync(CancellationToken token) {
  return SendFor<UserResponse>({.MethodName = "GetUserInfoAsync",
                                .Path = "/login-service/me",
                                .Method = Http::HttpMethod::Get,
                                .IsAuthorized = true},
                               token);
}

}  // namespace UserService
