#pragma once
#include "engine/templates/Template.h"

namespace Engine {
class Catalogue;

/// The atlases of all keys like "Common_Cards[heart]" in a text, and those that texts take sprites from.
std::vector<std::string> AtlasesIn(std::string_view text);

/// A folder with a file KEY.json for each template. Atlases have to be there already.
class TemplateFolder : public ITemplateSource, public Object {
 public:
  explicit TemplateFolder(std::string folder) : _folder(std::move(folder)) {}
  Task<std::optional<std::string>> ReadAsync(std::string key) override;
  Task<Ref<void>> LoadAtlasAsync(std::string key) override;

 private:
  std::string _folder;
};

/// The bundles.
class ContentTemplates : public ITemplateSource, public Object {
 public:
  explicit ContentTemplates(Ref<Catalogue> content) : _content(std::move(content)) {}
  Task<std::optional<std::string>> ReadAsync(std::string key) override;
  Task<Ref<void>> LoadAtlasAsync(std::string key) override;

 private:
  Ref<Catalogue> _content;
};

}  // namespace Engine
