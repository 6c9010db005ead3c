#include "localservices/Backend.h"

#include <cmath>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <random>
#include <ranges>

namespace LocalServices {

static std::vector<std::string> SegmentsOf(std::string_view path) {
  std::vector<std::string> segments;
  for (auto segment : std::views::split(path, '/')) segments.emplace_back(segment.begin(), segment.end());
  return segments;
}

double ValueAtLevel(const Json& table, int level) {
  double value = 0;
  for (auto& entry : table) {
    if (entry.at("L").get<int>() <= level) value = entry.at("V");
  }
  return value;
}

Backend::Backend(const Setup& setup)
    : Options(setup.Options),
      IsTest(setup.IsTest),
      StoreKeyFile(setup.StoreKeyFile),
      Store(setup.Store, !setup.IsTest),
      Sessions(Store, HasFault("other-device")),
      _content(setup.Content),
      _levelPrices(Content("costs").at("ProgressLevelCostData").at("mode1").at("levelStartCosts")) {
  // Each player gets other dice and cards, but tests the same in every run.
  if (!IsTest && Store.Get("luck").is_null()) Store.Set("luck", std::random_device()());
}

void Backend::Route(std::string method, std::string_view path, Handler handler, Access access) {
  _routes.push_back({std::move(method), SegmentsOf(path), std::move(handler), access});
}
void Backend::Get(std::string_view path, Handler handler, Access access) {
  Route("GET", path, std::move(handler), access);
}
void Backend::Post(std::string_view path, Handler handler, Access access) {
  Route("POST", path, std::move(handler), access);
}

const Json& Backend::Content(const std::string& name) const {
  // Several services read the same files, and a test program starts the services for each of its games.
  static std::map<std::pair<std::filesystem::path, std::filesystem::file_time_type>, const Json> read;
  static std::mutex mutex;
  std::scoped_lock lock(mutex);
  auto path = _content / (name + ".json");
  std::error_code missing;
  auto changed = std::filesystem::last_write_time(path, missing);
  auto known = read.find({path, changed});
  if (known != read.end()) return known->second;
  try {
    return read.try_emplace({path, changed}, Json::parse(std::ifstream(path))).first->second;
  } catch (const Json::exception& error) {
    throw std::runtime_error(path.string() + ": " + error.what());
  }
}

std::vector<std::string> Backend::ContentNames(const std::string& folder) const {
  std::vector<std::string> names;
  for (auto& file : std::filesystem::directory_iterator(_content / folder)) {
    if (file.path().extension() == ".json") names.push_back(file.path().stem());
  }
  std::ranges::sort(names);
  return names;
}

void Backend::OnEvent(Stream stream, const std::string& type, Listener listener) {
  _listeners.emplace(std::pair(stream, type), std::move(listener));
}

void Backend::Announce(Call& call, Stream stream, const Json& event) const {
  auto [first, last] = _listeners.equal_range({stream, event.value("eventType", "")});
  for (auto& [key, listener] : std::ranges::subrange(first, last)) listener(call, event);
}

int Backend::LevelOf(Call& call) const { return std::max(Options.Level, call.Load("level", 1).get<int>()); }

void Backend::RaiseLevel(Call& call, int level) const {
  if (level <= call.Load("level", 1).get<int>()) return;
  int former = LevelOf(call);
  call.Save("level", level);
  if (level <= former) return;
  for (auto& listener : LevelListeners) listener(call, former, level);
}

int Backend::LevelPrice(Call& call) const { return int(ValueAtLevel(_levelPrices, LevelOf(call))); }

Json Backend::InCredits(Call& call, Json prizes) const {
  for (auto& prize : prizes) {
    if (prize.at("skuId") != 253) continue;
    auto credits = std::llround(prize.at("skuData").at("multiplier").get<double>() * LevelPrice(call));
    prize = {{"skuId", 0}, {"skuData", {{"amount", credits}}}};
  }
  return prizes;
}

const Backend::Entry& Backend::Find(Call& call) const {
  auto segments = SegmentsOf(PathOf(call.Sent));
  auto fits = [](const std::string& wanted, const std::string& given) {
    return wanted == "{}" ? !given.empty() : wanted == given;
  };
  bool isKnown = false;
  for (auto& route : _routes) {
    if (!std::ranges::equal(route.Segments, segments, fits)) continue;
    isKnown = true;
    if (route.Method != call.Sent.Method) continue;
    for (size_t i = 0; i < segments.size(); ++i) {
      if (route.Segments[i] == "{}") call.PathValues.push_back(PercentDecoded(segments[i]));
    }
    return route;
  }
  throw isKnown ? Refusal::Complaint("the wrong verb", 405) : Refusal::Complaint("an unknown path", 404);
}

Response Backend::Run(const Request& request, Time now) {
  LocalServices::Store::Transaction transaction(Store);
  Call call(request, Store, OnCalendar(now));
  auto& route = Find(call);
  if (route.Needs == Access::Session) Sessions.Authenticate(call);
  auto result = route.Handle(call);
  if (call.Answer.Body.empty() && call.Answer.Status != 204) call.Answer.Body = result.is_null() ? "{}" : result.dump();
  transaction.Commit();
  return std::move(call.Answer);
}

Response Backend::Answer(const Request& request, Time now) {
  Refusal refusal;
  try {
    return Dated(Run(request, now), now);
  } catch (const Refusal& thrown) {
    refusal = thrown;
  } catch (const Json::exception& error) {
    refusal = Refusal::Complaint(error.what());
  } catch (const std::exception& error) {
    refusal = Refusal::Complaint(error.what(), 500);
  }
  if (refusal.IsComplaint) {
    Complain(request.Method + " " + std::string(PathOf(request)) + ": " + refusal.Body.value("message", ""));
  }
  return Dated({refusal.Status, {}, refusal.Body.dump(-1, ' ', false, Json::error_handler_t::replace)}, now);
}

void Backend::Complain(const std::string& complaint) {
  if (IsTest) return Noted.Complaints.push_back(complaint);
  std::fprintf(stderr, "local services: %s\n", complaint.c_str());
}

Response Backend::Dated(Response response, Time now) const {
  constexpr const char* kDays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
  constexpr const char* kMonths[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                     "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  std::time_t seconds = OnCalendar(now) / kSecond;
  std::tm at{};
  gmtime_r(&seconds, &at);
  char date[64];
  std::snprintf(date, sizeof date, "%s, %02d %s %d %02d:%02d:%02d GMT", kDays[at.tm_wday], at.tm_mday,
                kMonths[at.tm_mon], at.tm_year + 1900, at.tm_hour, at.tm_min, at.tm_sec);
  response.Headers["Date"] = date;
  response.Headers.try_emplace("Content-Type", "application/json; charset=utf-8");
  return response;
}

}  // namespace LocalServices
