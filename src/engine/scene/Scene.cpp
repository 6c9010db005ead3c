/*
 * Tells components of their start, updates and end at the points of the main FrameLoop. Enlist()
 * puts a new component into _toStart, StartNew() moves it on to _updated, and Update() walks that
 * list for both OnUpdate and OnLateUpdate. Destroyed nodes and components wait in two further
 * lists for EndDestroyed(). The lists hold links, so what has ended meanwhile reads as none and is
 * skipped.
 */
#include "engine/scene/Scene.h"

#include "base/FrameLoop.h"
#include "engine/EngineComponents.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace Engine {

static Scene* gScene = nullptr;

Scene& Scene::Current() {
  if (!gScene) throw InvalidOperation("There is no scene.");
  return *gScene;
}

bool Scene::Exists() { return gScene; }

Scene::Scene() : _root(std::make_shared<Node>("Root")) {
  if (gScene) throw InvalidOperation("There is a scene already.");
  gScene = this;
  RegisterEngineComponents();
  _root->_isRoot = true;
  _root->UpdateActivity();
  auto& loop = FrameLoop::Main();
  _subscriptions.push_back(loop.Attach(FramePoint::Start, [this] { StartNew(); }));
  _subscriptions.push_back(loop.Attach(FramePoint::Update, [this] { Update(&Component::OnUpdate); }));
  _subscriptions.push_back(loop.Attach(FramePoint::LateUpdate, [this] { Update(&Component::OnLateUpdate); }));
  _subscriptions.push_back(loop.Attach(FramePoint::BeforeDraw, [this] {
    Canvas::FitAllToViews();
    RunMarkedLayout(*_root);
  }));
  _subscriptions.push_back(loop.Attach(FramePoint::End, [this] { EndDestroyed(); }));
}

Scene::~Scene() {
  // Comes first, so that Current() still gives this scene to whatever is called while the tree
  // ends.
  _root->End();
  gScene = nullptr;
}

void Scene::Enlist(Component& component) {
  if (std::exchange(component._listed, true)) return;
  (component._started ? _updated : _toStart).emplace_back(component);
}

void Scene::StartNew() {
  // The list is taken out first: what OnStarted enlists for starting goes into the fresh one and
  // waits for the next frame.
  for (auto& link : std::exchange(_toStart, {})) {
    auto* component = link.Get();
    if (!component) continue;
    // Without this Enlist() would return at once, for a sleeping component when it wakes as well
    // as for the call below.
    component->_listed = false;
    if (!component->_running) continue;
    component->_started = true;
    Enlist(*component);
    component->Tell(&Component::OnStarted);
  }
}

void Scene::Update(void (Component::*callback)()) {
  std::erase_if(_updated, [](auto& link) {
    auto* component = link.Get();
    if (component && !component->_running) component->_listed = false;
    return !component || !component->_running;
  });
  for (size_t i = 0, count = _updated.size(); i < count; ++i) {  // a new one is told in the next frame
    auto* component = _updated[i].Get();
    // Asked again, since a callback earlier in this round may have ended it or put it to sleep.
    if (component && component->_running) component->Tell(callback);
  }
}

void Scene::EndDestroyed() {
  while (!_endingComponents.empty() || !_endingNodes.empty()) {  // callbacks may destroy more
    for (auto& link : std::exchange(_endingComponents, {})) {
      if (auto* component = link.Get()) End(Self(component));
    }
    for (auto& link : std::exchange(_endingNodes, {})) {
      auto* node = link.Get();
      if (!node) continue;
      Ref<Node> keep = Self(node);
      auto* parent = node->_parent;
      node->End();
      if (!parent) continue;
      std::erase(parent->_children, keep);
      parent->ChildrenChanged();
    }
  }
}

// Holds a Ref of its own, as the one erased from the node may be the last. The life ends after
// OnDestroyed, so links still work during that call.
void Scene::End(Ref<Component> component) {
  component->Sleep();
  if (component->_created) component->Tell(&Component::OnDestroyed);
  auto& node = component->Owner();
  std::erase(node._components, component);
  node.Touch(Change::All);
  component->_life.End();
}

}  // namespace Engine
