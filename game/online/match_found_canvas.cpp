#include "game/online/match_found_canvas.h"

#include "engine/motion/moves.h"
#include "engine/scene/template.h"
#include "game/foundation/game_audio.h"
#include "game/menus/custom_title.h"
#include "game/menus/network_utils.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/profile_unlockables.h"

static constexpr float fadingTime = 0.5f;

void MatchFoundCanvas::Show(const NetworkUserInfo& opponent, std::function<void()> onComplete) {
  auto canvas = Instantiate("DynamicUI/MatchFoundCanvas", nullptr, false)->Get<MatchFoundCanvas>();
  canvas->SetUp(opponent);
  canvas->onComplete = std::move(onComplete);
  canvas->node->SetActive(true);
}

void MatchFoundCanvas::SetUp(const NetworkUserInfo& opponent) {
  userName->text = opponent.userName;
  playerPoints->text = std::to_string(opponent.playerPoint) + " PP";
  wins->text = std::to_string(opponent.win);
  losses->text = std::to_string(opponent.lose);
  draws->text = std::to_string(opponent.draw);
  flag->picture = NetworkUtils::GetCountry(opponent.flag);
  auto face = AvatarCollection::GetFromIntId(opponent.avatarID);
  avatar->picture = face ? face->Sprite_Avatar() : nullptr;
  title->Setup(TitleCollection::GetFromIntId(opponent.titleID));
}

void MatchFoundCanvas::OnEnable() {
  GameAudio::sound().PlayOneShot(m_audioClip.Get());
  Fade(fadeGroup.Get(), 0, fadingTime).Backwards();
  Start(&MatchFoundCanvas::Present);
}

Routine MatchFoundCanvas::Present() {
  co_await Seconds{waitingTime};
  if (auto done = std::exchange(onComplete, nullptr)) done();
  Close();
  co_await Seconds{fadingTime};
  Destroy(node);
}

void MatchFoundCanvas::Close() {
  KillTweens(fadeGroup.Get());
  Fade(fadeGroup.Get(), 0, fadingTime);
}

SCENE_NAMES(MatchFoundCanvas, userName, playerPoints, wins, losses, draws, flag, avatar, title, fadeGroup, m_audioClip,
            Close)
