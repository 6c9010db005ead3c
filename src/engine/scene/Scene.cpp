#include "engine/scene/Scene.h"

#include "base/FrameLoop.h"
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
  _root->_isRoot = true;
  _root->UpdateActivity();
  auto& loop = FrameLoop::Main();
  _subscriptions.push_back(loop.Attach(FramePoint::Start, [this] { StartNew(); }));
  _subscriptions.push_back(loop.Attach(FramePoint::Update, [this] { Update(_updated, &Component::OnUpdate); }));
  _subscriptions.push_back(
      loop.Attach(FramePoint::LateUpdate, [this] { Update(_lateUpdated, &Component::OnLateUpdate); }));
  _subscriptions.push_back(loop.Attach(FramePoint::BeforeDraw, [this] { RunMarkedLayout(*_root); }));
  _subscriptions.push_back(loop.Attach(FramePoint::End, [this] { EndDestroyed(); }));
}

Scene::~Scene() {
  _root->End();
  gScene = nullptr;
}

void Scene::StartNew() {
  for (auto& link : std::exchange(_toStart, {})) {
    auto* component = link.Get();
    if (!component || component->_started || !component->_running) continue;
    component->_started = true;
    if (component->Type().HasUpdate) _updated.push_back(link);
    if (component->Type().HasLateUpdate) _lateUpdated.push_back(link);
    component->OnStarted();
  }
}

void Scene::Update(std::vector<Link<Component>>& components, void (Component::*callback)()) {
  std::erase_if(components, [](auto& link) { return !link; });
  for (size_t i = 0, count = components.size(); i < count; ++i) {  // who comes now is told in the next frame
    auto* component = components[i].Get();
    if (component && component->_running) (component->*callback)();
  }
}

void Scene::EndDestroyed() {
  for (auto& link : std::exchange(_endingComponents, {})) {
    auto* component = link.Get();
    if (!component) continue;
    Ref<Component> keep = Self(component);
    if (std::exchange(component->_running, false)) component->OnDisabled();
    if (component->_created) component->OnDestroyed();
    auto& node = component->Owner();
    std::erase(node._components, keep);
    node.Touch(Change::All);
    component->_life.End();
  }
  for (auto& link : std::exchange(_endingNodes, {})) {
    auto* node = link.Get();
    if (!node) continue;
    Ref<Node> keep = Self(node);
    if (auto* parent = node->_parent) {
      std::erase(parent->_children, keep);
      parent->Touch(Change::All);
    }
    node->End();
  }
}

}  // namespace Engine
