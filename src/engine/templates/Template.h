#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {

/// A tree of nodes that is copied into the scene. Code may change the tree itself before it makes copies.
class Template : public Object {
 public:
  Template(std::string key, Ref<Node> top) : _key(std::move(key)), _top(std::move(top)) {}

  const std::string& Key() const { return _key; }
  Node& Top() const { return *_top; }

  enum class Start {
    AsTemplate,  ///< created at once where the parent is active
    Inactive,    ///< hidden, to be filled first; created when it is first activated
  };
  /// A copy as the last child of the parent. A container gives the new components what they ask for.
  Node& MakeUnder(Node& parent, Container* container = nullptr, Start start = Start::AsTemplate) const;

  /// What it shows, kept loaded with it.
  std::vector<Ref<const void>> Assets;

 private:
  std::string _key;
  Ref<Node> _top;
};

/// Where the files of templates, and what they use, come from.
struct ITemplateSource {
  virtual ~ITemplateSource() = default;
  /// The text of a file; none when there is no such file.
  virtual Task<std::optional<std::string>> ReadAsync(std::string key) = 0;
  /// Makes the sprites of an atlas known for as long as the result is held.
  virtual Task<Ref<void>> LoadAtlasAsync(std::string key) = 0;
};

/// Loads templates by key. A template that is in use somewhere is not loaded twice.
class Templates : public Object {
 public:
  explicit Templates(Ref<ITemplateSource> source) : _source(std::move(source)) {}

  /// The template has this component at its top or below. Where there is no file, it is the component's grey box.
  template <class T>
  Task<Ref<Template>> LoadAsync(std::string key) {
    return LoadAsync(std::move(key), &ComponentType::Of<T>());
  }
  /// Without a component there has to be a file.
  Task<Ref<Template>> LoadAsync(std::string key, const ComponentType* component = nullptr);

 private:
  Ref<ITemplateSource> _source;
  std::unordered_map<std::string, Weak<Template>> _loaded;
};

}  // namespace Engine
