#pragma once
#include "base/Event.h"
#include "common/localization/Localization.h"
#include "engine/scene/Node.h"

namespace Common {

/// Writes a term into the text on its node, in the player's language.
class LocalizedText : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  void SetTerm(LocalizationConstantData term);
  static void Describe(Fields<LocalizedText>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _localeChanged.Dispose(); }

 private:
  Task<> Write();
  std::string _key, _table = "CommonTerms";
  Subscription _localeChanged;
};

}  // namespace Common
