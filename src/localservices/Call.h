#pragma once
#include "localservices/Store.h"
#include "localservices/Wire.h"

namespace LocalServices {

/// Thrown by a handler: the call is answered so, and what it has changed is undone.
struct Refusal {
  /// A refusal that the client has to expect: 400 with the service's code, a number or a text.
  static Refusal Of(Json code, const std::string& message);
  /// The request is malformed: 400, and a complaint. A Json exception in a handler counts as one too.
  static Refusal Complaint(const std::string& what, int status = 400);

  int Status;
  Json Body;
  bool IsComplaint = false;
};

/// A request as its handler sees it. What it is asked for and doesn't have is a complaint.
class Call {
 public:
  Call(const Request& request, LocalServices::Store& store, Time now) : Sent(request), Store(store), Now(now) {}

  const Request& Sent;
  LocalServices::Store& Store;
  const Time Now;      ///< on the services' calendar
  std::string UserId;  ///< empty on a route that needs no session
  std::string SessionId, CredentialType;
  /// What stood in the place of each "{}" of the route.
  std::vector<std::string> PathValues;
  /// A handler sets headers or a status here. A body set here is sent in place of the JSON that it returns.
  Response Answer;

  /// The JSON body. Read it with at() and get<T>(), which throw for what is missing or of another type.
  const Json& Body();
  const std::string& Bytes(std::string_view mediaType) const;
  const std::string& Header(const std::string& nameInLowerCase) const;
  /// Each value of an argument of the query, or of the form in the body.
  std::vector<std::string> Query(std::string_view name) const;
  std::vector<std::string> Form(std::string_view name) const;

  /// The document that a service keeps for this user.
  Json Load(const std::string& name, Json otherwise = nullptr) { return Store.Get(KeyOf(name), std::move(otherwise)); }
  void Save(const std::string& name, const Json& document) { Store.Set(KeyOf(name), document); }
  std::string KeyOf(const std::string& name) const { return "user/" + UserId + "/" + name; }

 private:
  std::optional<Json> _body;
};

/// What a client has sent. No JSON is discarded; what is too long or nested too deeply for the stack is refused unread,
/// for anybody on the machine can send it.
Json ParseSent(std::string_view text);
/// The path has neither its first "/" nor the query.
std::string_view PathOf(const Request& request);
std::string PercentDecoded(std::string_view text);

}  // namespace LocalServices
