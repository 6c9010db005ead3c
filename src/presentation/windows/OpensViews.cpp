#include "presentation/windows/OpensViews.h"

#include "presentation/windows/UIWindow.h"

namespace Common {

/// The template is held because its pictures must outlast the motion.
static Task<> Close(Engine::Link<Engine::Node> copy, [[maybe_unused]] Ref<Engine::Template> heldTemplate) {
  if (!copy) co_return;
  if (auto* window = copy->Get<UIWindow>(); window && copy->IsActiveInTree()) co_await window->View().Hide();
  if (copy) copy->Destroy();
}

IAssetProvider& OpensViews::Assets() {
  if (!std::exchange(_areAssetsAttached, true)) AsController().Resources().Attach(_assets);
  return *_assets;
}

Engine::Node& OpensViews::MakeCopy(const AnyView& loaded, const Engine::Link<Engine::Node>& parent,
                                   const CancellationToken& token) {
  token.ThrowIfCancelled();
  // Nothing would release a copy that was made after the controller's end.
  if (AsController().CurrentState() == ControllerState::Disposed) throw OperationCanceled();
  if (!parent) throw InvalidOperation("\"" + loaded.What->Key() + "\" has no parent to be shown below.");
  auto& copy = loaded.MakeUnder(*parent, Engine::Template::Start::AsTemplate);
  AsController().Resources().Attach(
      [copy = Engine::Link<Engine::Node>(copy), held = loaded.What] { Close(copy, held).Forget(); });
  return copy;
}

}  // namespace Common
