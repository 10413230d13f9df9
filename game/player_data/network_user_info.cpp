#include "game/player_data/network_user_info.h"

#include "engine/core/global.h"
#include "engine/core/random.h"
#include "engine/json/json_record.h"
#include "game/player_data/profile_keys.h"

static Global<std::optional<NetworkUserInfo>> _curr;

std::string NetworkUserInfo::ToJSON() const { return ToJson(*this); }

NetworkUserInfo NetworkUserInfo::FromJSON(const std::string& text) {
  if (auto info = FromJson<NetworkUserInfo>(text)) return *info;
  throw std::runtime_error("Invalid player profile");
}

NetworkUserInfo& CloudOpponent::current() {
  if (!*_curr) {
    NetworkUserInfo somebody;
    somebody.userName = "Vor Lank Player Two";
    somebody.avatarID = PackedProfileId(Avatars_Specific_Key::Specific_TiltedSquare_A, CharacterNameID::IKA_BOXER);
    somebody.titleID = PackedProfileId(Titles_Specific_Key::Specific_Rare_B, CharacterNameID::IKA_SCIENTIST);
    somebody.flag = Flag(Random(1, 190));
    SetCurrent(std::move(somebody));
  }
  return **_curr;
}

void CloudOpponent::SetCurrent(NetworkUserInfo opponent) { _curr = std::move(opponent); }
void CloudOpponent::Forget() { _curr = std::nullopt; }
