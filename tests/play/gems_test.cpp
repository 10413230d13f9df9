// Two players stake gems, which a partner's platform keeps.
#include <gtest/gtest.h>

#include "engine/app/notices.h"
#include "game/battle_model/view/view_core.h"
#include "game/economy/crypto_currency.h"
#include "server/server_process.h"
#include "server/test_player.h"
#include "tests/play/lobby.h"

// What the player does in the browser, which hands the link back to the game.
static std::string SignInAtPartner(const ServerProcess& server, const std::string& email) {
  TestPlayer browser(server.webPort, server.gamePort);
  std::string page = browser
                         .Ask("POST", "/partner/auth/authorize?redirect_uri=vorlank://play/ZORP/Auth",
                              "new=1&password=bubbles&email=" + email)
                         .body;
  const size_t from = page.find("vorlank://");
  std::string link = page.substr(from, page.find('"', from) - from);
  return link.replace(link.find("&amp;"), 5, "&");
}

TEST(PlayTogether, AMatchForGemsMovesThemFromOnePurseToTheOther) {
  char name[] = "/tmp/vorlank-gems-XXXXXX";
  const std::string folder = mkdtemp(name);
  ServerProcess server(folder, true);
  const std::string address = "127.0.0.1:" + std::to_string(server.webPort);
  Game one({"--scene", "QuickPlay", "--server", address});
  Game two({"--scene", "QuickPlay", "--server", address});
  for (Game* game : {&one, &two}) {
    const std::string player = game == &one ? "Coral" : "Reef";
    EnterLobby(*game, player);
    game->Press("ForGems");
    game->Wait(0.6f);
    game->TakePicture("build/pictures/gems.png");
    game->Do([](const std::string& link) { appNotices->opened.RaiseEach(link); },
             std::string("vorlank://play/ZORP/Auth#access_token=somebodys&token_type=Bearer"));  // nobody asked for it
    game->Press("QJPlatformMode(Clone)/Enter");
    game->Wait(0.5f);
    game->Do([](const std::string& link) { appNotices->opened.RaiseEach(link); },
             SignInAtPartner(server, player + "@partner.sea"));
    game->WaitToSee("Gems/Face/Label");
    game->WaitFor([] { return CryptoCurrency::cryptoCurrency == 1000; });
  }
  one.Wait(1);
  one.TakePicture("build/pictures/gems-lobby.png");
  one.Press("Find");
  two.Press("Find");
  for (Game* game : {&one, &two}) {
    WaitForPhase(*game, Flow::State_CharacterSelect);
    game->Press("Fight");
  }
  for (Game* game : {&one, &two}) WaitForPhase(*game, Flow::State_Game);
  for (Game* game : {&one, &two}) game->WaitFor([] { return View_Core::Model() && View_Core::Model()->GameTime > 1; });
  two.Do([] { View_Core::Model()->SetGameEndResult(Model::GameResult::Player2_Won); });
  one.WaitFor([] { return CryptoCurrency::cryptoCurrency == 1003; });  // 8 of the 10 in the pool
  two.WaitFor([] { return CryptoCurrency::cryptoCurrency == 995; });
  std::filesystem::remove_all(folder);
}
