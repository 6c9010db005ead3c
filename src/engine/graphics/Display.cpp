#include "engine/graphics/Display.h"

#include <SDL2/SDL.h>

#include "base/Errors.h"
#include "engine/content/PictureDetail.h"

namespace Engine {

/// Counts the rows of the largest display that a window can come to; 0 if they are unknown.
static int CountRows() {
  int most = 0;
  for (int display = 0; display < SDL_GetNumVideoDisplays(); ++display) {
    SDL_DisplayMode mode;
    if (SDL_GetDesktopDisplayMode(display, &mode) == 0) most = std::max(most, std::min(mode.w, mode.h));
  }
  return most;
}

Display::Display(bool isOffscreen) {
  if (isOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO)) throw Error(std::string("There is no picture: ") + SDL_GetError());
  // Where no display lets this user in, SDL would have the game played unseen.
  if (!isOffscreen && SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw Error("There is no picture: no display can be opened.");
  }
  if (int rows = isOffscreen ? 0 : CountRows()) PictureDetail::ChooseFor(rows);
}

Display::~Display() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

}  // namespace Engine
