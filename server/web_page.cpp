#include "server/web_page.h"

namespace Backend {

WebAnswer Page(int status, const std::string& content) {
  return {status,
          R"(<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Vorlank</title><style>
body{font:18px system-ui,sans-serif;background:#12324a;color:#fff;display:grid;place-items:center;min-height:90vh;margin:0}
main{background:#1d4f6e;padding:2em;border-radius:1em;max-width:22em}
input,button{font:inherit;width:100%;box-sizing:border-box;margin-top:1em;padding:.6em;border:0;border-radius:.5em}
button{background:#ffb03b;color:#12324a;font-weight:bold}</style><main>)" +
              content + "</main></html>",
          "text/html; charset=utf-8"};
}

}  // namespace Backend
