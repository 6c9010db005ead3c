/*
 * Keeps a list of the covers that are switched on and finds the uppermost one that really hides
 * the screen. Switching one on or off touches its node, so that the next picture reckons with it.
 */
#include "engine/graphics/ScreenCover.h"

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Screen.h"

namespace Engine {

static std::vector<const ScreenCover*> gCovers;

void ScreenCover::OnEnabled() {
  gCovers.push_back(this);
  Owner().Touch(Change::Look);
}
void ScreenCover::OnDisabled() {
  std::erase(gCovers, this);
  Owner().Touch(Change::Look);
}

static bool FillsScreen(const DrawList::Entry& entry) {
  auto& graphic = *entry.What;
  auto& scope = DrawList::Current().ScopeOf(entry);
  if (scope.Where != DrawScope::Place::Overlay || scope.Alpha < 1 || scope.Cuts) return false;
  // A cover that fades in or out hides nothing yet, so its own alpha and that of its scope both
  // have to be full.
  if (!graphic.IsActiveAndEnabled() || graphic.Color().a < 1) return false;
  auto [center, half] = graphic.MeshBox();
  vec2 from(graphic.Matrix() * vec4(center - half, 1)), to(graphic.Matrix() * vec4(center + half, 1));
  return from.x <= 0 && from.y <= 0 && to.x >= Screen::Size().x && to.y >= Screen::Size().y;
}

size_t ScreenCover::Find() {
  auto& entries = DrawList::Current().Entries();
  if (gCovers.empty()) return entries.size();
  auto isCover = [](auto& entry) {
    auto isHere = [&entry](auto* cover) { return &cover->Owner() == entry.Where; };
    return std::ranges::any_of(gCovers, isHere) && FillsScreen(entry);
  };
  auto found = std::ranges::find_if(entries.rbegin(), entries.rend(), isCover);
  // Turns the backward position into a forward one: with 4 entries and the cover at place 2, rend
  // - found is 3, less one is 2.
  return found == entries.rend() ? entries.size() : size_t(entries.rend() - found) - 1;
}

}  // namespace Engine
