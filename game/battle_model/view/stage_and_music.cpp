#include "game/battle_model/view/stage_and_music.h"

#include "engine/core/random.h"
#include "engine/motion/moves.h"
#include "game/battle_model/controls/occasion.h"
#include "game/battle_model/view/music_title_popup.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_info.h"
#include "game/foundation/item_ids.h"
#include "game/foundation/scene_instance.h"

InGameBackgroundController* InGameBackgroundController::instance() {
  return SceneInstance<InGameBackgroundController>();
}

// ---- The stage

static const StageData* FindStage() {
  auto& stages = GameInfo::stage();
  const int chosen = Occasion::Current().Stage();
  const StageData* stage = chosen ? stages.GetItemDataById(chosen)
                                  : stages.GetStageDataByLevelId(Character_GlobalInfo::stage_CurrentLevel() - 1);
  return stage ? stage : stages.GetItemDataById(stages.GetRandomDefaultIds());
}

void InGameBackgroundController::InitializeStage() {
  InitImages();
  SetupByMode();
  StartLoopAnimation();
}

void InGameBackgroundController::InitImages() {
  if (!loopTransform) return;
  for (auto image : loopTransform->AllInChildren<Image>(true)) images.push_back(Ref<Image>(image));
  const StageData& stage = *FindStage();
  auto picture = stage.LoadStageSprite();
  for (auto& image : images) image->picture = picture;
  for (size_t row = 0; row < crowd.size(); row++) {
    seats.push_back(crowd[row]->rect->position);
    auto people = Picture::Find("Stages/" + stage.subSpriteName + "Crowd" + std::to_string(row + 1));
    for (auto image : crowd[row]->AllInChildren<Image>(true)) {
      image->picture = people;
      images.push_back(Ref<Image>(image));
    }
  }
}

void InGameBackgroundController::SetupByMode() {
  const GameMode mode = Character_GlobalInfo::gameMode;
  currentBGColor = {};
  if (mode == GameMode::ADVENTURE_EXTREME) currentBGColor = extremeColor, scrollSpeed /= 2;
  if (mode == GameMode::ADVENTURE_PUZZLE) currentBGColor = puzzleColor;
  for (auto& image : images) image->color = currentBGColor;
}

void InGameBackgroundController::StartLoopAnimation() {
  if (images.empty() || scrollSpeed == 0) return;
  const float width = images[0]->node->LocalBox().Size().x;
  if (scrollSpeed < 0) loopTransform->rect->position.x = -width;
  MoveX(loopTransform.Get(), scrollSpeed > 0 ? -width : 0, std::abs(scrollSpeed)).Ease(Ease::Linear).Loops(Forever);
}

// The rows of spectators sway out of step, and jump when something great happens.
void InGameBackgroundController::OnFrame() {
  static constexpr float CALM = 3, JUMP = 16, SECONDS = 1.2f;
  excitement = std::max(0.0f, excitement - now.delta / SECONDS);
  for (size_t row = 0; row < seats.size(); row++) {
    const double beat = now.time * (2 + double(excitement > 0) * 4) + double(row) * 1.9;
    crowd[row]->rect->position = seats[row] + Vec2{CALM * float(std::sin(beat * 0.5)),
                                                   std::abs(float(std::sin(beat))) * (CALM + JUMP * excitement)};
  }
}

void InGameBackgroundController::Cheer(float strength) { excitement = std::max(excitement, std::min(strength, 2.0f)); }

void InGameBackgroundController::SetBackgroundImageColor(Color aNewColor, float duration, Ease ease) {
  for (auto& image : images) Tint(image.Get(), aNewColor, duration).Ease(ease);
}

void InGameBackgroundController::EnableInkSequenceDark(bool enable) {
  SetBackgroundImageColor(enable ? inkColor : currentBGColor, 0.5f, Ease::Linear);
}

Tween InGameBackgroundController::PlayPureColorFlash(Color fromColor, Color toColor, float duration, int loop,
                                                     Loop loopType) {
  auto flash = new Node("ColorFlash", node, false);
  flash->rect = std::make_unique<RectPlace>(RectPlace{.anchorMin = {0, 0}, .anchorMax = {1, 1}});
  auto image = flash->Add<Image>();
  image->picture = Get<Picture>("Kit/White");
  image->color = fromColor;
  image->touchable = false;
  flash->SetActive(true);
  Tween tween = Tint(image, toColor, duration).Loops(loop, loopType);
  tween.Done(this, [flash = Ref<Node>(flash)] { Destroy(flash.Get()); });
  return tween;
}

// ---- The music

int InGameBGMController::ChooseMusic() const {
  using enum MusicIds;
  if (const int chosen = Occasion::Current().Music()) return chosen;
  const bool octopus = Character_GlobalInfo::GetMainPlayer().clan == CharacterClan::TAKO;
  const int stage = Character_GlobalInfo::stage_CurrentLevel();
  if (stage <= 4) return int(octopus ? MISCHIEVOUS_MOLLUSKS : UNDERWATER_HAPPY_PLACE);
  if (stage <= 8) return int(octopus ? DUSK_RIDER : INKY_DAYDREAM);
  if (stage <= 11) return int(octopus ? CRYPTIC_PEARLS : RESISTANCE_RATTLE);
  return int(octopus ? SINISTER_TECHNOLOGY : ROYAL_CALAMITY);
}

void InGameBGMController::SetBGM() {
  const int id = ChooseMusic();
  GameAudio::SwitchMusic(id, true);
  if (musicTitlePopup) musicTitlePopup->SetupMusicData(GameInfo::music().GetItemDataById(id));
}

void InGameBGMController::SetupBGM() {
  if (auto controller = FindFirst<InGameBGMController>()) controller->SetBGM();
  else LogError("InGameBGMController not exist");
}

void InGameBGMController::OnCreate() {
  if (musicTitleTemplate)
    musicTitlePopup = Ref<MusicTitlePopup>(musicTitleTemplate->Copy(popupParent.Get())->Get<MusicTitlePopup>());
  if (!Character_GlobalInfo::IsOnline()) SetBGM();
}

SCENE_NAMES(InGameBGMController, theme, musicTitleTemplate, popupParent)
SCENE_NAMES(InGameBackgroundController, loopTransform, scrollSpeed, puzzleColor, extremeColor, inkColor, crowd)
