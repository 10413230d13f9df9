#include "game/tutorial/side_choice.h"

#include "game/foundation/device_based_data.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/tutorial/tutorial_data_manager.h"

void SideChoice::OnStart() {
  if (TutorialDataManager::AsksForHand()) question->SetActive(true);
  else TutorialDataManager::StartBattle();
}

void SideChoice::Choose(int side) {
  UserDataDictionary::Settings().SetFlipNegateX(side);
  DeviceBasedData::playerAtLeftForQuickPlay = side == 1;
  question->SetActive(false);  // one answer is enough
  TutorialDataManager::StartBattle();
}

void SideChoice::Skip() { TutorialDataManager::GoOn(); }

SCENE_NAMES(SideChoice, question, Choose, Skip)
