#include "game/online/rematch_panel.h"

#include "engine/text/text.h"
#include "game/battle_model/controls/occasion.h"
#include "game/battle_model/model/model_events.h"
#include "game/economy/currency/express_purchase_currency_canvas.h"
#include "game/foundation/scene_instance.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/purse.h"
#include "game/player_data/user_data_dictionary.h"

using State = RematchNegotiation::State;

RematchPanel* RematchPanel::Instance() { return SceneInstance<RematchPanel>(); }

void RematchPanel::OnCreate() {
  for (auto& name : OtherPlayerName) name->text = CloudOpponent::current().userName;
  Show(nullptr);
}

void RematchPanel::OnEnable() { Listen(*UserDataDictionary::OnCurrencyChanged, &RematchPanel::TopUpShells); }

void RematchPanel::OnFrame() {
  const auto flow = OnlineMatch::Instance();
  if (!flow) return;
  const RematchNegotiation& rematch = flow->rematch;
  if (const Things* things = ThingsOf(rematch); things != shown) Show(things);
  pageButtons->SetActive(rematch.Now() != State::Asked);  // the question has its own
  for (size_t i = 0; i < asks.size(); i++) asks[i]->interactable = rematch.MayAsk(AllRematchMessages[i].kind);
}

const RematchPanel::Things* RematchPanel::ThingsOf(const RematchNegotiation& rematch) const {
  switch (rematch.Now()) {
    case State::Asked:
      return rematch.Theirs() == RematchKind::SameFighters ? &State_AskedForRematch_SameCharacters
                                                           : &State_AskedForRematch_CharacterSelect;
    case State::Waiting: return &State_WaitingForResponse;
    case State::Rejected: return &State_Refused;
    case State::PlayerNeedsShells: return &State_YouNeedToTopUp;
    case State::PlayerHasShells: return &State_YouHaveToppedUp;
    case State::OpponentNeedsShells: return &State_TheyNeedToTopUp;
    case State::OpponentHasShells: return &State_TheyHaveToppedUp;
    case State::Open:
    case State::Agreed:
    case State::Over: break;
  }
  return nullptr;
}

void RematchPanel::Show(const Things* things) {
  shown = things;
  Image->Enable(things);
  for (auto state : {&State_WaitingForResponse, &State_Refused, &State_AskedForRematch_CharacterSelect,
                     &State_AskedForRematch_SameCharacters, &State_YouNeedToTopUp, &State_TheyNeedToTopUp,
                     &State_YouHaveToppedUp, &State_TheyHaveToppedUp})
    for (auto& thing : *state) thing->SetActive(false);
  if (things)
    for (auto& thing : *things) thing->SetActive(true);
}

// ---- What the player presses

// With the last fighter locked by now, both choose anew.
static void Ask(OnlineMatch& flow, RematchKind kind) {
  flow.rematch.Ask(FightersAreUnlocked() ? kind : RematchKind::NewFighters);
}

void RematchPanel::SendNetworkMessage(Controller_Network_Message message) {
  const RematchMessages* asked = FindRematchMessages(message);
  if (!asked) return Model::Model_Events::Instance().OnMessageSent.Raise(message);
  if (auto flow = OnlineMatch::Instance()) Ask(*flow, asked->kind);
}

void RematchPanel::ButtonYes() {
  if (ExpressShellPurchaseCanvas::IsNoShellAndShowExpressPurchase()) return;
  auto& flow = *OnlineMatch::Instance();
  if (const auto asked = flow.rematch.Theirs()) Ask(flow, *asked);
}

void RematchPanel::ButtonNo() { OnlineMatch::Instance()->rematch.Reject(); }

void RematchPanel::TopUpShells() {  // in the pop-up that offers some, or elsewhere
  const auto flow = OnlineMatch::Instance();
  if (flow && flow->rematch.Now() == State::PlayerNeedsShells && Shells() > 0) flow->rematch.HaveShells();
}

SCENE_NAMES(RematchPanel, Image, pageButtons, asks, OtherPlayerName, State_WaitingForResponse, State_Refused,
            State_AskedForRematch_CharacterSelect, State_AskedForRematch_SameCharacters, State_YouNeedToTopUp,
            State_TheyNeedToTopUp, State_YouHaveToppedUp, State_TheyHaveToppedUp, ButtonYes, ButtonNo)
