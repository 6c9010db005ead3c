#include "events/contests/api/CompetitorNames.h"

#include "common/texts/StringFormat.h"
#include "engine/text/Text.h"

namespace Common::Contests {

std::string ExtractCompetitorProfileName(const ContestCompetitorBase& competitor, const ZebProfile& profile,
                                         bool isSelf) {
  if (!competitor.ContestName.empty()) return competitor.ContestName;
  if (isSelf && !profile.ContestPlayerName.empty()) return profile.ContestPlayerName;
  return competitor.FacebookName;
}

std::string ToDisplayedName(std::string_view name) { return MakeCapitalizeWords(RemoveExtraSpaces(name)); }

void FitName(Engine::Text& text, std::string name, float width) {
  constexpr float kSmallestShare = 0.74f;  // of the text's full size
  text.Owner().SetSize({width, text.Owner().Size().y});
  text.Set(name);
  auto room = text.Owner().Size() / kSmallestShare;  // for the full size, which PreferredSize goes by
  auto fits = [&] {
    auto needed = text.PreferredSize(text.Wraps() ? room.x : 0);
    return needed.x <= room.x && needed.y <= room.y;
  };
  while (!name.empty() && !fits()) {
    auto isInsideLetter = [&] { return (name.back() & 0xC0) == 0x80; };
    while (name.size() > 1 && isInsideLetter()) name.pop_back();
    name.pop_back();
    text.Set(name + "...");
  }
}

}  // namespace Common::Contests
