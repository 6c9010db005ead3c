/*
 * Loads the screen's asset, places it under the scene's root and ties provider and node to the
 * state's resources.
 */
#include "app/states/FirstRootState.h"

#include "engine/scene/Scene.h"

namespace Common {

Task<> FirstRootState::OnInitialize(CancellationToken token) {
  Resources().Add(_assets);
  auto screen = co_await _assets->LoadAsync<Engine::Node>("FirstRootState", token);
  Resources().AttachGameObject(screen.MakeUnder(Engine::Scene::Current().Root()));
}

}  // namespace Common
