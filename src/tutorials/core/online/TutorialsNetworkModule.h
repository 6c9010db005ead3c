/*
 * Turns the three calls of the progress service into HTTP requests. The interface lets callers do
 * without the HTTP side, and the class builds the paths and leaves sending and reading to its
 * base. Lessons are addressed by name, steps by a number in the body of the request.
 */
#pragma once
#include "net/http/INetworkHttpClient.h"
#include "tutorials/core/online/TutorialProgress.h"

namespace Common::Tutorial {

using TutorialsPackage = Http::NetworkPackage<Http::NetworkEmptyRequest, TutorialsGetProgressResponse>;
using TutorialDetailsPackage = Http::NetworkPackage<Http::NetworkEmptyRequest, TutorialGetDetailsResponse>;
using TutorialStepPackage = Http::NetworkPackage<TutorialCompleteStepRequest, TutorialGetDetailsResponse>;

struct ITutorialsNetworkModule {
  virtual ~ITutorialsNetworkModule() = default;
  virtual Task<TutorialsPackage> GetTutorials(CancellationToken token) = 0;
  virtual Task<TutorialDetailsPackage> GetTutorialDetails(std::string tutorialName, CancellationToken token) = 0;
  virtual Task<TutorialStepPackage> CompleteTutorialStep(std::string tutorialName, int stepId,
                                                         CancellationToken token) = 0;
};

class TutorialsNetworkModule : public Http::NetworkModuleBase, public ITutorialsNetworkModule {
 public:
  // The paths below continue this prefix: "tutorial" is asked for as
  // "brm-tutorial-service/public/tutorial" behind the server's address.
  TutorialsNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<ServerSideInfo> server)
      : NetworkModuleBase(std::move(client), server, "brm-tutorial-service/public") {}

  Task<TutorialsPackage> GetTutorials(CancellationToken token) override {
    return Get<TutorialsGetProgressResponse>("tutorial", std::move(token));
  }
  Task<TutorialDetailsPackage> GetTutorialDetails(std::string tutorialName, CancellationToken token) override {
    return Get<TutorialGetDetailsResponse>(PathOf(tutorialName), std::move(token));
  }
  // The answer has the same type as that of GetTutorialDetails: the whole lesson, not just the
  // step.
  Task<TutorialStepPackage> CompleteTutorialStep(std::string tutorialName, int stepId,
                                                 CancellationToken token) override {
    return Post<TutorialGetDetailsResponse>(PathOf(tutorialName) + "/step", TutorialCompleteStepRequest{stepId},
                                            std::move(token));
  }

 private:
  // Encoding keeps the name a single segment of the path. "a/b?c" becomes "tutorial/a%2Fb%3Fc";
  // unencoded, its slash would start a new segment and its question mark a query.
  static std::string PathOf(const std::string& tutorialName) {
    return "tutorial/" + Http::UriUtil::Encode(tutorialName);
  }
};

}  // namespace Common::Tutorial
