// The few pages that people read in a browser: one look for all.
#pragma once
#include "server/web.h"

namespace Backend {

WebAnswer Page(int status, const std::string& content);  // `content` is HTML

}  // namespace Backend
