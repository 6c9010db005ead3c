#pragma once
#include "localservices/Clock.h"
#include "localservices/Pushes.h"
#include "localservices/Services.h"
#include "localservices/Sessions.h"

namespace LocalServices {

enum class Access { Session, Open };
enum class Stream { Client, Game };

/// A variant of a configuration. Without times it holds for ever.
struct Variant {
  Json Value;
  Time Start = 0, End = 0;
};

/// Reads a table of steps, such as {"L": 19, "V": 2000}: each holds from its level on.
double ValueAtLevel(const Json& table, int level);

/// What the services share. A service is a function that adds its routes; the build finds it by its name and place:
///
///   void AddProfile(Backend& backend) {
///     backend.Get("user-profile-service/v2/public/profile", [](Call& call) { return call.Load("profile"); });
///   }
///
/// A request is one transaction. Its answer is 200 with what the handler returns, "{}" for null.
class Backend {
 public:
  using Handler = std::function<Json(Call&)>;
  using Listener = std::function<void(Call&, const Json& event)>;

  explicit Backend(const Setup& setup);

  /// A "{}" in the path stands for any one segment.
  void Route(std::string method, std::string_view path, Handler handler, Access access = Access::Session);
  void Get(std::string_view path, Handler handler, Access access = Access::Session);
  void Post(std::string_view path, Handler handler, Access access = Access::Session);

  /// A file of content/services, by its name without ".json". Read it while the service is added: a fault then stops
  /// the start.
  const Json& Content(const std::string& name) const;
  /// The names of the files in one of its folders.
  std::vector<std::string> ContentNames(const std::string& folder) const;
  /// Where the bundles lie that aren't delivered with the game.
  std::filesystem::path RemoteBundles() const { return _content.parent_path() / "content" / "remote"; }
  bool HasFault(const std::string& name) const { return Options.Faults.contains(name); }

  /// Hears each event of a logged-in player once, inside the call that brings it.
  void OnEvent(Stream stream, const std::string& type, Listener listener);
  void Announce(Call& call, Stream stream, const Json& event) const;

  /// The highest level that the player is known to have reached, from 1.
  int LevelOf(Call& call) const;
  void RaiseLevel(Call& call, int level) const;
  /// What that level costs in the first price mode. Prizes and savings grow with it.
  int LevelPrice(Call& call) const;
  /// Prizes for screens that only know credits: multiples of that price, 253, become credits.
  Json InCredits(Call& call, Json prizes) const;
  std::vector<std::function<void(Call&, int from, int to)>> LevelListeners;
  /// What happens by itself, without a call. Often, with the time on the services' calendar.
  std::vector<std::function<void(Time now)>> TickListeners;

  /// The configurations that a service makes for each player, by their ids. Fixed ones are files in configurations/.
  std::map<std::string, std::function<std::vector<Variant>(Call&)>> Configurations;

  /// Each may change a payment page before the player gets it, or before a transaction fixes what an option holds.
  std::vector<std::function<void(Call&, Json& page)>> PageAdjusters;
  /// Hear of each paid transaction once: its "ticket", "pageId", "pageTypeId" and "option".
  std::vector<std::function<void(Call&, const Json& transaction)>> PurchaseListeners;
  /// Hear of it as soon as its receipt has come, and again with each receipt until it is paid out.
  std::vector<std::function<void(Call&, const Json& transaction)>> ChargeListeners;

  Response Answer(const Request& request, Time now);
  Response Dated(Response response, Time now) const;
  /// The caller's time on the services' calendar.
  Time OnCalendar(Time now) const { return Clock.OnCalendar(now); }
  void Complain(const std::string& complaint);

  const LocalServices::Options Options;
  const bool IsTest;
  const std::filesystem::path StoreKeyFile;
  LocalServices::Store Store;
  LocalServices::Clock Clock{Store, Options.Days};
  LocalServices::Sessions Sessions;
  LocalServices::Pushes Pushes{*this};
  Journal Noted;

 private:
  struct Entry {
    std::string Method;
    std::vector<std::string> Segments;
    Handler Handle;
    Access Needs;
  };
  const Entry& Find(Call& call) const;
  Response Run(const Request& request, Time now);

  std::filesystem::path _content;
  Json _levelPrices;
  std::vector<Entry> _routes;
  std::multimap<std::pair<Stream, std::string>, Listener> _listeners;
};

}  // namespace LocalServices
