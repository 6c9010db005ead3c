/*
 * Answers chosen requests from scripted batches. The provider reads the batches, remembers in the
 * preferences which are enabled, and announces each change by an event; the decorator turns these
 * events into a table of scripts keyed by method and path. The decorator must subscribe before the
 * provider's Init runs, since Init announces the batches that start enabled. A request without a
 * script goes on to the inner service.
 */
#include "net/http/NetworkMocks.h"

#include <ranges>

#include "base/Log.h"
#include "base/Timeout.h"
#include "engine/device/Preferences.h"
#include "net/http/Uri.h"

namespace Http {

static constexpr const char* kEnabledBatchesKey = "network_enabled_batches";

static std::string MockKey(std::string_view path, HttpMethod method) {
  // A method named Get and the path "/Shop/Page" give "get:/shop/page", so case plays no part in
  // the match.
  return ToLowerAscii(NameOf(method) + (":" + std::string(path)));
}

void NetworkMockScenarioResponse::Describe(Fields<NetworkMockScenarioResponse>& f) {
  f("code", &NetworkMockScenarioResponse::Code);
  f("body", &NetworkMockScenarioResponse::Body);
}
void NetworkMockScenario::Describe(Fields<NetworkMockScenario>& f) {
  f("url", &NetworkMockScenario::Url);
  f("method", &NetworkMockScenario::Method);
  f("behaviour", &NetworkMockScenario::Behaviour);
  f("responses", &NetworkMockScenario::Responses);
}
void NetworkMockScenariosBatch::Describe(Fields<NetworkMockScenariosBatch>& f) {
  f("name", &NetworkMockScenariosBatch::Name);
  f("scenarios", &NetworkMockScenariosBatch::Scenarios);
}

void NetworkMockScenariosProvider::AddBatch(const std::string& text) {
  auto batch = ParseJson<NetworkMockScenariosBatch>(text);
  // A misspelt member would otherwise be dropped silently; here it refuses the whole batch. The
  // checks run before the batch is stored, so a refused one leaves nothing behind.
  auto refuseUnknown = [](const Common::JsonData& record) {
    if (!record.AdditionalFields.empty()) throw Error("Unknown member " + record.AdditionalFields.begin()->first);
  };
  refuseUnknown(batch);
  for (auto& scenario : batch.Scenarios) {
    refuseUnknown(scenario);
    std::ranges::for_each(scenario.Responses, refuseUnknown);
  }
  // The first batch of a name stays; a later one ends up in the log of Init.
  if (!Batches.try_emplace(batch.Name, batch).second) throw Error("Another batch has the name " + batch.Name);
}

Task<> NetworkMockScenariosProvider::Init() {
  auto list = co_await _read("NetworkMocks");
  // The list is parsed outside the try: if it is wrong, Init as a whole fails, while a wrong batch
  // costs only itself.
  for (auto& key : ParseJson<std::vector<std::string>>(list)) {
    try {
      AddBatch(co_await _read(key));
    } catch (const Error& error) {
      GetLogger("NetworkMocks")
          ->Error("Fail to deserialize " + key + " to NetworkMockScenariosBatch. Exception: " + error.what());
    }
  }
  auto stored = _preferences.Get(kEnabledBatchesKey).value_or("");
  std::vector<std::string> names;
  // Save joins the names with commas, so a batch name must not contain one.
  for (auto name : std::views::split(stored, ',')) names.emplace_back(name.begin(), name.end());
  if (names.empty()) std::ranges::copy(std::views::keys(Batches), std::back_inserter(names));
  Enable(names);
}

void NetworkMockScenariosProvider::Enable(const std::vector<std::string>& batchNames) {
  for (auto& name : batchNames) {
    // A stored name whose batch is gone is skipped here, and so the Save below drops it from the
    // preferences.
    if (!Batches.contains(name)) continue;
    if (!IsEnabled(name)) _enabled.push_back(name);
    // Raised even for a batch that was already enabled, which makes the decorator start its
    // scripts afresh.
    OnBatchEnabled.SafeInvoke(Batches.at(name));
  }
  Save();
}

void NetworkMockScenariosProvider::Disable(const std::vector<std::string>& batchNames) {
  for (auto& name : batchNames) {
    std::erase(_enabled, name);
    if (Batches.contains(name)) OnBatchDisabled.SafeInvoke(Batches.at(name));
  }
  Save();
}

void NetworkMockScenariosProvider::Save() {
  std::string text;
  for (auto& name : _enabled) text += (text.empty() ? "" : ",") + name;
  _preferences.Set(kEnabledBatchesKey, std::move(text));
  _preferences.TrySave();
}

// With the responses A and B, First gives A each time, RepeatLast gives A, B, B, B, and Repeat
// gives A, B, A, A, B. Served counts the responses handed out in the current round and is used
// only by the two repeating behaviours.
const NetworkMockScenarioResponse& NetworkHttpMockDecorator::Script::Next() {
  using enum NetworkMockScenarioBehaviour;
  auto& responses = Scenario.Responses;
  if (responses.empty()) throw InvalidOperation("The scenario of " + Scenario.Url + " has no responses.");
  if (Scenario.Behaviour != Repeat && Scenario.Behaviour != RepeatLast) return responses.front();
  if (Served < responses.size()) return responses[Served++];
  if (Scenario.Behaviour == RepeatLast) return responses.back();
  Served = 0;  // the first one doesn't count when it is served anew, and so it comes twice
  return responses.front();
}

NetworkHttpMockDecorator::NetworkHttpMockDecorator(Ref<IHttpService> inner, Ref<NetworkMockScenariosProvider> provider)
    : HttpDecorator(std::move(inner)), _provider(std::move(provider)) {
  // Subscribed in the constructor, thus before the first request can start Init and its events.
  _enabled = _provider->OnBatchEnabled.Subscribe([this](const NetworkMockScenariosBatch& batch) {
    // A scenario of the same method and path replaces the earlier one, whichever batch that came
    // from, and begins at its first response.
    for (auto& scenario : batch.Scenarios) _scripts[MockKey(scenario.Url, scenario.Method)] = {scenario};
  });
  _disabled = _provider->OnBatchDisabled.Subscribe([this](const NetworkMockScenariosBatch& batch) {
    for (auto& scenario : batch.Scenarios) _scripts.erase(MockKey(scenario.Url, scenario.Method));
  });
}

Task<> NetworkHttpMockDecorator::Init() {
  // A failure is logged and goes no further, so requests still reach the inner service when the
  // mocks can't be read.
  try {
    co_await _provider->Init();
  } catch (const Error&) {
    GetLogger("NetworkMocks")->Error("The mocks can't be read.", std::current_exception());
  }
}

Task<HttpResponse> NetworkHttpMockDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  // Set before the wait, so requests that arrive during the reading share the one task instead of
  // starting another. The token ends this request's wait only.
  if (!_initialized) _initialized.emplace(Init());
  co_await WithToken(*_initialized, token);
  // For the path "shop/page" and any query this gives "/shop/page?". A scenario whose Url lacks
  // the "?" therefore answers only requests without a query.
  auto path = "/" + std::string(UriUtil::PathOf(request.Url)) + (request.Url.contains('?') ? "?" : "");
  auto script = _scripts.find(MockKey(path, request.Method));
  if (script == _scripts.end()) co_return co_await _inner->SendRequestAsync(std::move(request), token);
  auto& response = script->second.Next();
  if (response.Body == JsonText()) throw InvalidOperation("A response of " + path + " has no body.");
  co_return {response.Code, std::move(request.Headers), response.Body.Text};
}

}  // namespace Http
