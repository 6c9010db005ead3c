#pragma once
#include "base/Event.h"
#include "base/SharedTask.h"
#include "common/data/JsonData.h"
#include "net/http/HttpService.h"

namespace Engine {
class Preferences;
}

// For developers: answers chosen requests from files. Put a NetworkHttpMockDecorator anywhere into a chain.

namespace Http {

enum class NetworkMockScenarioBehaviour { First, Repeat, RepeatLast };

struct NetworkMockScenarioResponse : Common::JsonData {
  std::int32_t Code = 0;
  JsonText Body;
  static void Describe(Fields<NetworkMockScenarioResponse>& f);
};
struct NetworkMockScenario : Common::JsonData {
  std::string Url;  ///< "/shop/page"; with a "?" at its end it stands for the path with any query
  HttpMethod Method{};
  NetworkMockScenarioBehaviour Behaviour{};
  std::vector<NetworkMockScenarioResponse> Responses;
  static void Describe(Fields<NetworkMockScenario>& f);
};
struct NetworkMockScenariosBatch : Common::JsonData {
  std::string Name;
  std::vector<NetworkMockScenario> Scenarios;
  static void Describe(Fields<NetworkMockScenariosBatch>& f);
};

/// The batches, and which of them are switched on. That choice outlives a restart; without any all are on.
class NetworkMockScenariosProvider : public Object {
 public:
  using ReadAsset = std::function<Task<std::string>(std::string key)>;
  NetworkMockScenariosProvider(ReadAsset read, Engine::Preferences& preferences)
      : _read(std::move(read)), _preferences(preferences) {}

  /// Reads the batches whose keys the asset "NetworkMocks" lists. One that is wrong is logged and left out.
  Task<> Init();
  void Enable(const std::vector<std::string>& batchNames);
  void Disable(const std::vector<std::string>& batchNames);
  bool IsEnabled(const std::string& batchName) const { return std::ranges::count(_enabled, batchName); }

  std::map<std::string, NetworkMockScenariosBatch> Batches;  ///< by their names
  Event<const NetworkMockScenariosBatch&> OnBatchEnabled, OnBatchDisabled;

 private:
  void AddBatch(const std::string& text);
  void Save();

  ReadAsset _read;
  Engine::Preferences& _preferences;
  std::vector<std::string> _enabled;
};

class NetworkHttpMockDecorator : public HttpDecorator {
 public:
  NetworkHttpMockDecorator(Ref<IHttpService> inner, Ref<NetworkMockScenariosProvider> provider);
  /// The first one has the batches read.
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  struct Script {
    NetworkMockScenario Scenario;
    size_t Served = 0;
    const NetworkMockScenarioResponse& Next();
  };
  Task<> Init();

  Ref<NetworkMockScenariosProvider> _provider;
  std::optional<SharedTask<>> _initialized;
  std::map<std::string, Script> _scripts;  // by method and path
  Subscription _enabled, _disabled;
};

}  // namespace Http
