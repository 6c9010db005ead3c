#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "localservices/Options.h"
#include "localservices/Wire.h"

namespace LocalServices {

class Backend;

/// What a test lets go wrong with the calls whose path begins so.
struct Fault {
  static constexpr int kAlways = -1;
  enum class Kind {
    Answer,      ///< this status and body, and nothing is done
    Delay,       ///< it is handled, and the answer comes later
    NoAnswer,    ///< the connection breaks before it is handled
    AnswerLost,  ///< the connection breaks after it was handled
  };
  std::string Path;
  Kind Is = Kind::Answer;
  int Count = 1;  ///< of calls
  int Status = 500;
  std::string Body = "{}";
  Time Delay = 0;
};

/// What the services have noted in this run, for tests.
struct Journal {
  struct Event {
    std::string Stream;  ///< "client" or "game"
    std::string UserId;  ///< empty: nobody's
    std::string Type;
    std::string Json;
  };
  /// Requests that a real service would refuse as malformed. Each is a mistake in the client, or in a service here.
  std::vector<std::string> Complaints;
  std::vector<std::string> Calls;  ///< "POST login-service/v2/login/mobile"
  std::vector<Event> Events;

  int CountCalls(std::string_view part) const;
  std::vector<Event> EventsOf(std::string_view type) const;
};

struct Setup {
  std::filesystem::path Content;  ///< the folder of flags.json and the rest
  std::filesystem::path Store;    ///< a folder; empty: in memory
  LocalServices::Options Options;
  bool IsTest = false;                      ///< calls and events are noted, and writes don't wait for the disk
  std::filesystem::path StoreKeyFile = {};  ///< holds the public key of the store's receipts
};

/// Our stand-in for the game's back end. It has no socket, thread or clock: the server or test that carries the
/// requests tells the time. One thread at a time.
class Services {
 public:
  /// Throws where the content is wrong or the store can't be opened, and WrongOption for a flag or bonus that isn't.
  explicit Services(const Setup& setup);
  ~Services();

  /// Replies at once, unless it is a poll of the push line or a fault delays it.
  void Handle(const Request& request, Time now, Reply reply);
  /// A request for a WebSocket. A fault that fits it refuses it, with its status or by breaking the connection.
  Opening Open(const Request& upgrade, Time now, LineEnd client);
  /// Sends the replies, pushes and heartbeats whose time has come.
  void Tick(Time now);

  /// The first one that fits a call acts.
  std::vector<Fault> Faults;
  Journal& Noted();
  /// The inside, for a test that prepares the store or adds a route.
  Backend& Inside() { return *_backend; }

 private:
  std::optional<Fault> TakeFault(std::string_view path);
  void Serve(const Request& request, Time now, Reply reply);

  std::unique_ptr<Backend> _backend;
  std::multimap<Time, std::function<void()>> _delayed;
};

}  // namespace LocalServices
