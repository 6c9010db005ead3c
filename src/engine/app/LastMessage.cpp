/*
 * Writes the text to standard error first, then, if asked, shows it in a box.
 */
#include "engine/app/LastMessage.h"

#include <SDL2/SDL_messagebox.h>

#include <cstdio>

void Engine::ShowLastMessage(const std::string& title, const std::string& text, bool inBox) {
  std::fprintf(stderr, "%s\n", text.c_str());
  if (inBox) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}
