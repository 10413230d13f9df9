#include "game/battle_model/model/bot_profile.h"

#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/resources/files.h"

namespace Model {

using nlohmann::json;

// One member of a record by its name; a name that no field has is an error, so that a slip of the pen is found.
class Members {
public:
  Members(const json& record, std::string owner) : record(record), owner(std::move(owner)) {}
  ~Members() noexcept(false) {
    if (std::uncaught_exceptions() > 0) return;
    for (auto& [key, value] : record.items()) {
      if (std::find(known.begin(), known.end(), key) == known.end()) {
        throw std::runtime_error(owner + " has no \"" + key + "\"");
      }
    }
  }

  template <class T>
  void Read(const char* name, T& field) {
    known.push_back(name);
    auto found = record.find(name);
    if (found == record.end()) return;
    if constexpr (std::is_same_v<T, CharacterNameID>)
      field = Character(found->template get<std::string>());
    else if constexpr (std::is_enum_v<T>)
      field = T{found->template get<int>()};
    else
      field = found->template get<T>();
  }
  const json& Inner(const char* name) {
    static const json none = json::object();
    known.push_back(name);
    auto found = record.find(name);
    return found == record.end() ? none : *found;
  }

private:
  CharacterNameID Character(const std::string& name) const {
    for (auto& entry : CHARACTER_IDS) {
      if (entry.name == name) return entry.id;
    }
    throw std::runtime_error(owner + ": there is no character " + name);
  }

  const json& record;
  const std::string owner;
  std::vector<std::string> known;
};

#define READ(members, record, field) members.Read(#field, record.field)

static MVC_Bot2_Settings ReadSettings(const json& record, const std::string& owner) {
  MVC_Bot2_Settings s;
  Members members(record, owner + "'s SkillSettings");
  READ(members, s, ReactionSpeed);
  READ(members, s, Intelligence_Factor);
  READ(members, s, Pop_Ability);
  READ(members, s, Bridge_Combo_Ability);
  READ(members, s, Rebound_Ability);
  READ(members, s, Rebound_Bias);
  READ(members, s, Rebound_Counter_Ability);
  READ(members, s, RevengeSuperOffensiveOrientation);
  READ(members, s, RevengeSuperDefensiveOrientation);
  return s;
}

static MVC_Bot_Profile ReadProfile(const json& record) {
  MVC_Bot_Profile p;
  Members members(record, "bot " + record.value("name", std::string("without a name")));
  READ(members, p, name);
  READ(members, p, IsMultiplayerBot);
  READ(members, p, MinimumWinsForPlay);
  READ(members, p, Country);
  READ(members, p, PlayerPoints);
  READ(members, p, BattlePoints);
  READ(members, p, Wins);
  READ(members, p, Losses);
  READ(members, p, Draws);
  READ(members, p, highScore);
  READ(members, p, FavoriteCharacter);
  READ(members, p, IsAdventureModeBot);
  READ(members, p, AdventureModeLevel);
  READ(members, p, IsXtremeModeBot);
  READ(members, p, XtremeModeCharacter);
  p.SkillSettings = ReadSettings(members.Inner("SkillSettings"), p.name);
  return p;
}

std::vector<MVC_Bot_Profile> ReadBotProfiles(std::string_view text) {
  std::vector<MVC_Bot_Profile> profiles;
  for (const json& record : json::parse(text)) profiles.push_back(ReadProfile(record));
  return profiles;
}

// A missing or broken file costs the opponent its character, not the player the match.
static std::vector<MVC_Bot_Profile> LoadProfiles(const std::string& path, bool MVC_Bot_Profile::*use) {
  std::vector<MVC_Bot_Profile> profiles;
  try {
    auto text = ReadFile(ContentFile(path));
    if (!text) throw std::runtime_error("the file is missing");
    profiles = ReadBotProfiles(*text);
  } catch (const std::exception& error) { LogError(path + ": " + error.what()); }
  std::erase_if(profiles, [&](const MVC_Bot_Profile& p) { return !(p.*use); });
  return profiles;
}

template <class T>
static MVC_Bot2_Settings SkillsFor(const std::vector<MVC_Bot_Profile>& profiles, T MVC_Bot_Profile::*field, T wanted) {
  for (const MVC_Bot_Profile& p : profiles) {
    if (p.*field == wanted) return p.SkillSettings;
  }
  return profiles.empty() ? MVC_Bot2_Settings{.Intelligence_Factor = 5, .Pop_Ability = 5}
                          : profiles.front().SkillSettings;
}

MVC_Bot2_Settings MVC_Bot_Profile::GetAdventureModeBot(int level) {
  return SkillsFor(LoadProfiles("battle/bots/adventure.json", &MVC_Bot_Profile::IsAdventureModeBot),
                   &MVC_Bot_Profile::AdventureModeLevel, level);
}

MVC_Bot2_Settings MVC_Bot_Profile::GetXtremeModeBot(CharacterNameID character) {
  return SkillsFor(LoadProfiles("battle/bots/extreme.json", &MVC_Bot_Profile::IsXtremeModeBot),
                   &MVC_Bot_Profile::XtremeModeCharacter, character);
}

std::vector<MVC_Bot_Profile> GetBotQueue(const std::vector<MVC_Bot_Profile>& all, int wins,
                                         const std::vector<std::string>& queue, MatchRandom& random) {
  std::vector<MVC_Bot_Profile> kept;
  for (const std::string& name : queue) {
    auto found =
        std::find_if(all.begin(), all.end(), [&](auto& p) { return p.name == name && p.MinimumWinsForPlay <= wins; });
    if (found != all.end()) kept.push_back(*found);
  }
  if (kept.size() >= 2) return kept;

  std::vector<MVC_Bot_Profile> next;
  for (const MVC_Bot_Profile& p : all) {
    if (p.MinimumWinsForPlay <= wins) next.push_back(p);
  }
  for (size_t n = next.size(); n > 1; --n) std::swap(next[random.Below(static_cast<int>(n))], next[n - 1]);
  if (kept.size() == 1) {  // the last of the old round comes first
    auto last = std::find_if(next.begin(), next.end(), [&](auto& p) { return p.name == kept[0].name; });
    std::rotate(next.begin(), last, last + 1);
  }
  return next;
}

std::optional<MVC_Bot_Profile> MVC_Bot_Profile::GetNextBot(int wins, std::vector<std::string>& queue,
                                                           MatchRandom& random) {
  static const auto all = LoadProfiles("battle/bots/online.json", &MVC_Bot_Profile::IsMultiplayerBot);
  const auto next = GetBotQueue(all, wins, queue, random);
  queue.clear();
  if (next.empty()) return std::nullopt;
  for (size_t i = 1; i < next.size(); ++i) queue.push_back(next[i].name);
  return next.front();
}

CharacterNameID MVC_Bot_Profile::SelectCharacter(const std::vector<CharacterNameID>& shown, MatchRandom& random) const {
  if (random.Value() >= 0.3f || shown.empty()) return FavoriteCharacter;
  return shown[random.Below(static_cast<int>(shown.size()))];
}

}  // namespace Model
