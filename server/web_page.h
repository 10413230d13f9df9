// The few pages that people read in a browser: one look for all.
#pragma once
#include "server/web.h"

namespace Backend {

WebAnswer Page(int status, const std::string& content);  // `content` is HTML, with keys of content/languages as words

// The words in place of their keys, in the first of the reader's languages that the game speaks: "ko-KR,en;q=0.8".
std::string WithWords(std::string_view page, std::string_view languages);

}  // namespace Backend
