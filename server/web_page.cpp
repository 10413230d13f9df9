#include "server/web_page.h"

#include "engine/resources/files.h"
#include "engine/resources/texts.h"

namespace Backend {

namespace {

using PageTexts = std::map<std::string, std::string, std::less<>>;

const PageTexts& TextsFor(std::string_view languages) {
  static const auto known = [] {
    std::map<std::string, PageTexts, std::less<>> all;
    for (const char* file : {"languages/web.txt", "languages/accounts.txt"})  // accounts.txt: texts of `Refusal`s
      if (auto texts = ReadFile(ContentFile(file)))
        ReadTexts(*texts, [&](const TextRow& row) { all[std::string(row.language)].emplace(row.key, row.text); });
    all["en"];
    return all;
  }();
  while (!languages.empty()) {
    std::string_view one = languages.substr(0, languages.find(','));
    languages.remove_prefix(std::min(one.size() + 1, languages.size()));
    if (auto texts = known.find(Trimmed(one).substr(0, 2)); texts != known.end()) return texts->second;
  }
  return known.at("en");
}

}  // namespace

WebAnswer Page(int status, const std::string& content) {
  return {
      status,
      R"(<!doctype html><html lang="LK.Web.Language"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Vorlank</title><style>
body{font:18px system-ui,sans-serif;background:#12324a;color:#fff;display:grid;place-items:center;min-height:90vh;margin:0}
main{background:#1d4f6e;padding:2em;border-radius:1em;max-width:22em}
input,button{font:inherit;width:100%;box-sizing:border-box;margin-top:1em;padding:.6em;border:0;border-radius:.5em}
button{background:#ffb03b;color:#12324a;font-weight:bold}</style><main>)" +
          content + "</main></html>",
      "text/html; charset=utf-8"};
}

std::string TranslatePage(std::string_view page, std::string_view languages) {
  const PageTexts& texts = TextsFor(languages);
  std::string whole;
  while (!page.empty()) {
    const std::string_view piece = page.substr(0, page.find_first_of("<>\""));
    const auto text = texts.find(piece);
    whole += text == texts.end() ? piece : text->second;
    page.remove_prefix(piece.size());
    whole += page.substr(0, 1);
    page.remove_prefix(std::min<size_t>(1, page.size()));
  }
  return whole;
}

}  // namespace Backend
