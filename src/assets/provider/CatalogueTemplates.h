#pragma once
#include "engine/content/Catalogue.h"
#include "engine/templates/Template.h"

namespace Common {

/// Templates and what they show, out of the game's bundles.
class CatalogueTemplates : public Object, public Engine::ITemplateSource {
 public:
  explicit CatalogueTemplates(Ref<Engine::Catalogue> content) : _content(std::move(content)) {}
  Task<std::optional<std::string>> ReadAsync(std::string key) override;
  Task<Ref<void>> LoadAtlasAsync(std::string key) override;

 private:
  Ref<Engine::Catalogue> _content;
};

}  // namespace Common
