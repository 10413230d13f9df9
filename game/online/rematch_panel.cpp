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
  if (const Parts* parts = PartsFor(rematch); parts != shown) Show(parts);
  pageButtons->SetActive(rematch.Now() != State::Asked);  // the opponent's request has its own buttons
  for (size_t i = 0; i < requestButtons.size(); i++)
    requestButtons[i]->interactable = rematch.MayAsk(AllRematchMessages[i].kind);
}

const RematchPanel::Parts* RematchPanel::PartsFor(const RematchNegotiation& rematch) const {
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

void RematchPanel::Show(const Parts* parts) {
  shown = parts;
  Image->Enable(parts);
  for (auto state : {&State_WaitingForResponse, &State_Refused, &State_AskedForRematch_CharacterSelect,
                     &State_AskedForRematch_SameCharacters, &State_YouNeedToTopUp, &State_TheyNeedToTopUp,
                     &State_YouHaveToppedUp, &State_TheyHaveToppedUp})
    for (auto& part : *state) part->SetActive(false);
  if (parts)
    for (auto& part : *parts) part->SetActive(true);
}

// ---- What the player presses

// If the last fighter is no longer available, both players choose new ones.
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

void RematchPanel::TopUpShells() {  // called whenever the number of shells may have changed
  const auto flow = OnlineMatch::Instance();
  if (flow && flow->rematch.Now() == State::PlayerNeedsShells && Shells() > 0) flow->rematch.ReportShells();
}

SCENE_NAMES(RematchPanel, Image, pageButtons, requestButtons, OtherPlayerName, State_WaitingForResponse, State_Refused,
            State_AskedForRematch_CharacterSelect, State_AskedForRematch_SameCharacters, State_YouNeedToTopUp,
            State_TheyNeedToTopUp, State_YouHaveToppedUp, State_TheyHaveToppedUp, ButtonYes, ButtonNo)
