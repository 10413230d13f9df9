#include "engine/app/browser.h"

#include <SDL.h>

bool OpenInBrowser(const std::string& address) {
  bool web = address.starts_with("https://") || address.starts_with("http://");
  return web && SDL_OpenURL(address.c_str()) == 0;
}

bool OpenInApp(const std::string& link) { return SDL_OpenURL(link.c_str()) == 0; }
