/*
 * Keeps the text on a node translated: setting a term, enabling the component or a change of
 * locale starts a lookup, whose result is written when it arrives.
 */
#include "presentation/localization/LocalizedText.h"

#include "engine/localization/StringTables.h"
#include "engine/text/Text.h"

namespace Common {

void LocalizedText::Describe(Fields<LocalizedText>& f) {
  f("key", &LocalizedText::_key);
  f("table", &LocalizedText::_table);
}

void LocalizedText::SetTerm(LocalizationConstantData term) {
  _key = std::move(term.Key);
  _table = std::move(term.TableName);
  if (IsActiveAndEnabled()) Write().Forget();
}

void LocalizedText::OnEnabled() {
  _localeChanged = Engine::StringTables::Current().LocaleChanged.Subscribe(this, &LocalizedText::Write);
  Write().Forget();
}

Task<> LocalizedText::Write() {
  auto key = _key;
  auto text = co_await GetTranslation(key, _table);
  // SetTerm may have changed the key during the wait, and an outdated result must not overwrite
  // the newer one.
  if (key == _key) Owner().GetOrAdd<Engine::Text>().Set(std::move(text));
}

}  // namespace Common
