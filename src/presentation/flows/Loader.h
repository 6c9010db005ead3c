#pragma once
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// The canvas above everything else, under which loaders and popups are placed.
struct IOverlayCanvas {
  virtual ~IOverlayCanvas() = default;
  virtual Engine::Link<Engine::Node> Transform() const = 0;
};

/// Marks the requests that lead to a farm: clouds cover the way there.
struct IFarmRequest {
  virtual ~IFarmRequest() = default;
};

/// A loader to show: its template, the place and the text on it.
struct ElasticLoaderPayload {
  std::string PrefabKey;
  Engine::Link<Engine::Node> TargetTransform;
  std::string LoadingText;

  static ElasticLoaderPayload Default(Engine::Link<Engine::Node> target, std::string text) {
    return {"BaseLoaderView", target, std::move(text)};
  }
  static ElasticLoaderPayload Loading(Engine::Link<Engine::Node> target, std::string text) {
    return {"Loading", target, std::move(text)};
  }
  static ElasticLoaderPayload CloudsLoader(Engine::Link<Engine::Node> target) {
    return {"CloudsPreloader", target, ""};
  }
};

/// Shows the loader while it runs; its running ends when it is shown, its stop when it is hidden.
class ElasticLoaderController : public Controller<ElasticLoaderPayload> {};

}  // namespace Common
