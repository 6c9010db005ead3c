/*
 * Declares the network side of the second farm. Progress and claims sit behind an interface, so
 * the real module and the mock can stand in for each other, while the actions on areas, season and
 * house are plain classes without one. All real modules share a base that fixes the service's path
 * and adds a Put with the common timeouts. Every call returns a task for a package that holds the
 * request together with its response.
 */
#pragma once
#include "assets/provider/IAssetProvider.h"
#include "farm/v2/network/FarmV2Records.h"
#include "net/http/INetworkHttpClient.h"

namespace Features::FarmV2 {

// The response defaults to empty, for actions whose success is all that matters.
template <class TRequest, class TResponse = Http::NetworkEmptyResponse>
using Call = Task<Http::NetworkPackage<TRequest, TResponse>>;
// For calls that send no body.
template <class TResponse>
using PlainCall = Call<Http::NetworkEmptyRequest, TResponse>;

struct IFarmV2NetworkModule {
  // Virtual, since modules may be destroyed through the interface.
  virtual ~IFarmV2NetworkModule() = default;
  virtual PlainCall<FarmV2ProgressResponse> GetProgress(CancellationToken token) = 0;
  // Mocks need not support claiming: FarmV2MockNetworkModule throws here.
  virtual Call<FarmV2ClaimRewardsRequest> ClaimRewards(std::int32_t bonusId, CancellationToken token) = 0;
};

// Its constructor is protected, so it serves just as a base for the modules below.
class FarmV2BaseNetworkModule : public Http::NetworkModuleBase {
 protected:
  // The service's path is given once here, which is why the modules pass paths like "progress"
  // without a leading slash.
  FarmV2BaseNetworkModule(Ref<Http::INetworkHttpClient> client, const Ref<Common::ServerSideInfo>& server)
      : NetworkModuleBase(std::move(client), server, "brm-my-farm-service/public/v1") {}
  // TResponse comes first so that a caller can name it alone and have TRequest deduced from the
  // body. Without it the response is empty.
  template <class TResponse = Http::NetworkEmptyResponse, class TRequest>
  auto Put(std::string_view path, TRequest body, CancellationToken token) {
    // Passes the common timeouts explicitly, because this goes to the client directly.
    return _client->MakeRequest<TResponse>(UrlOf(path), Http::HttpMethod::Put, std::move(body), std::move(token),
                                           kTimeouts);
  }
};

// Inherits the sending from the base and the contract from the interface, so code that depends on
// the interface doesn't see HTTP.
class FarmV2NetworkModule : public FarmV2BaseNetworkModule, public IFarmV2NetworkModule {
 public:
  FarmV2NetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : FarmV2BaseNetworkModule(std::move(client), server) {}
  PlainCall<FarmV2ProgressResponse> GetProgress(CancellationToken token) override;
  Call<FarmV2ClaimRewardsRequest> ClaimRewards(std::int32_t bonusId, CancellationToken token) override;
};

// The farm's actions. No screen of the second farm has them yet.

class FarmV2PermanentAreaNetworkModule : public FarmV2BaseNetworkModule {
 public:
  FarmV2PermanentAreaNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : FarmV2BaseNetworkModule(std::move(client), server) {}
  // The name is taken by value and moved into the request body.
  Call<FarmV2SetNameRequest> SetFarmName(std::string name, CancellationToken token);
  // Despite the delivery bonus in its name, the answer is the tutorial task's response, which also
  // carries the tutorial area.
  PlainCall<FarmV2CompleteTutorialTaskResponse> CompleteDeliveryBonusTask(int taskId, CancellationToken token);
  // Answers with the area revealed by the upgrade, so the caller needn't ask for the whole
  // progress to show it.
  PlainCall<FarmV2PermanentAreaRevealResponse> ConfirmUpgrade(int areaId, int upgradeId, CancellationToken token);
  // The area and the upgrade say where the skin goes and end up in the path. Just skinId is sent
  // in the body.
  Call<FarmV2ChooseSkinRequest, FarmV2ChooseSkinResponse> ChooseSkin(int areaId, int upgradeId, int skinId,
                                                                     CancellationToken token);
};

// Actions on the running season. A completed task is addressed by chapter and task together.
class FarmV2SeasonAreaNetworkModule : public FarmV2BaseNetworkModule {
 public:
  FarmV2SeasonAreaNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : FarmV2BaseNetworkModule(std::move(client), server) {}
  PlainCall<FarmV2CompleteSeasonTaskResponse> CompleteTask(int chapterId, int taskId, CancellationToken token);
  PlainCall<FarmV2RecompletionResponse> Recomplete(CancellationToken token);
  // The answer is empty, so a caller that wants the new amounts has to get them elsewhere, for
  // example from GetProgress.
  Call<FarmV2ExchangeRequest> Exchange(int bonusId, CancellationToken token);
};

class FarmV2HouseAreaNetworkModule : public FarmV2BaseNetworkModule {
 public:
  FarmV2HouseAreaNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : FarmV2BaseNetworkModule(std::move(client), server) {}
  // Answers with the placeholder, so the caller can update that one entry.
  Call<FarmV2ChooseDecoRequest, FarmV2ChooseDecoResponse> ChooseDeco(int placeholderId, int selectedDecoId,
                                                                     CancellationToken token);
};

/// Lets developers work on the farm without its service.
struct FarmV2MockConfigScriptableObject {
  // May be left empty in the asset, in which case the mock reports an invalid response.
  Ref<FarmV2ProgressResponse> ProgressResponse;
  static void Describe(Fields<FarmV2MockConfigScriptableObject>& f) {
    f("ProgressResponse", &FarmV2MockConfigScriptableObject::ProgressResponse);
  }
};

/// Bind it in place of FarmV2NetworkModule. It gives the answer of the asset "FarmV2MockConfig", and knows no rules.
class FarmV2MockNetworkModule : public Object, public IFarmV2NetworkModule, public IDisposable {
 public:
  // The key under which the asset provider has to know the config. Renaming the asset without
  // changing this makes the mock's load fail.
  static constexpr auto FarmV2MockConfigKey = "FarmV2MockConfig";
  explicit FarmV2MockNetworkModule(Ref<Common::IAssetProvider> assetProvider)
      : _assetProvider(std::move(assetProvider)) {}
  PlainCall<FarmV2ProgressResponse> GetProgress(CancellationToken token) override;
  Call<FarmV2ClaimRewardsRequest> ClaimRewards(std::int32_t bonusId, CancellationToken token) override;
  // Ends the provider that was handed in, so the mock has to have one of its own and not one that
  // others still use.
  void Dispose() override { _assetProvider->Dispose(); }

 private:
  Ref<Common::IAssetProvider> _assetProvider;
  // Empty until the first GetProgress. It is const because all later answers come from the same
  // object.
  Ref<const FarmV2MockConfigScriptableObject> _config;
};

}  // namespace Features::FarmV2
