/*
 * Runs the service, its network module and its repository together, with only the HTTP client, the
 * store and the player's record replaced. It follows one fetch into the store, then checks by the
 * list of requested addresses what was and wasn't sent.
 */
#include "tutorials/core/online/TutorialsService.h"

#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/repositories/HeldRecord.h"

using namespace Common;
using namespace Common::Tutorial;

namespace {
// Notes each address and gives the same answer to every request.
struct Service : Http::INetworkHttpClient {
  std::vector<std::string> Asked;
  std::string Answer = R"({"tutorials":[{"id":2,"name":"deco","steps":[{"id":7,"completed":true}]}]})";

  Task<Http::NetworkOutcome> Send(Http::HttpRequest request, ResponseReader read, CancellationToken,
                                  Timeouts) override {
    Asked.push_back(request.Url);
    co_return {.HttpStatusCode = 200, .HasValidResponse = read(Answer)};
  }
};
struct Store : IDataProvider {
  std::map<std::string, std::string> Texts;
  // An unknown key gives an empty text, and leaves an entry for it in the map.
  std::string GetText(const std::string& key) override { return Texts[key]; }
  void SetText(const std::string& key, std::string text) override { Texts[key] = std::move(text); }
  Task<> SetTextAsync(std::string key, std::string text) override {
    SetText(key, std::move(text));
    return {};
  }
};
}  // namespace

TEST_CASE("progress is fetched and kept until the farm's lessons are over, and names can't leave their address") {
  auto container = std::make_shared<Container>();
  auto service = std::make_shared<Service>();
  auto flags = std::make_shared<HeldRecord<ITutorialDataPart, PlayerData>>();
  container->Bind(service).As<Http::INetworkHttpClient>();
  container->Bind(flags).As<IRepository<ITutorialDataPart>>();
  container->Bind(std::make_shared<Store>()).As<IDataProvider>().Id(DataProviderId::TemporaryFile);
  container->Bind(std::make_shared<ServerSideInfo>("http://localhost/"));
  InstallTutorialOnline(*container);
  auto tutorials = container->Resolve<ITutorialsService>();

  tutorials->Initialize();
  // A new repository has nothing in memory, so what it returns must have come from the store.
  auto stored = container->Make<TutorialsStepsDataRepository>()->Get();
  REQUIRE(stored);
  CHECK(stored->GetTutorialDataForFeature(TutorialId::DecoStore)->TutorialSteps.at(0).StepId == 7);
  CHECK(!stored->GetTutorialDataForFeature(TutorialId::MyFarm));

  // Each level has to be created, since Initialize checks them one after another.
  flags->Data->TutorialFlags = std::make_shared<TutorialFlags>();
  flags->Data->TutorialFlags->Farm = std::make_shared<FarmTutorialFlags>();
  flags->Data->TutorialFlags->Farm->BigPrizeComplete = true;
  tutorials->Initialize();
  // This gets the list of lessons as its answer too; only the address matters here.
  RunToEnd(tutorials->CompleteTutorialStep("a/b?c", 7, {}));
  const std::string base = "http://localhost/brm-tutorial-service/public/tutorial";
  // Two addresses, not three: the second Initialize sent nothing.
  CHECK(service->Asked == std::vector{base, base + "/a%2Fb%3Fc/step"});
}
