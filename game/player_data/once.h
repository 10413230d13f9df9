// What happens to a player once: what was shown, explained and asked. Each is a key in one map of the record.
#pragma once
#include <string>

struct StoredFlag {
  std::string key;
  operator bool() const;
  const StoredFlag& operator=(bool value) const;
};

namespace Once {

inline const StoredFlag IsRateUsShown{"IsRateUsShown"};
inline const StoredFlag IsRateUsClicked{"IsRateUsClicked"};
inline const StoredFlag IsDemoPlayed{"IsDemoPlayed"};
inline const StoredFlag EnhancerInfoPlayed{"EnhancerInfoPlayed"};
inline const StoredFlag AdvancedTutorialPlayed{"AdvancedTutorialPlayed"};
inline const StoredFlag PVPTutorialPlayed{"PVPTutorialPlayed"};
inline const StoredFlag IsMainInteractiveTutorialPlayed{"IsMainInteractiveTutorialPlayed"};
inline const StoredFlag IsTutorialPlayedForFirstTime{"IsTutorialPlayedForFirstTime"};
inline const StoredFlag IsTutorialZeroPlayed{"IsTutorialZeroPlayed"};
inline const StoredFlag IsTutorialOnePlayed{"IsTutorialOnePlayed"};
inline const StoredFlag IsTutorialTwoPlayed{"IsTutorialTwoPlayed"};
inline const StoredFlag IsTutorialThreePlayed{"IsTutorialThreePlayed"};
inline const StoredFlag IsTutorialFourPlayed{"IsTutorialFourPlayed"};
inline const StoredFlag IsTutorialFivePlayed{"IsTutorialFivePlayed"};
inline const StoredFlag IsTutorialSixPlayed{"IsTutorialSixPlayed"};
inline const StoredFlag IsTutorialSevenPlayed{"IsTutorialSevenPlayed"};
inline const StoredFlag IsTutorialEightPlayed{"IsTutorialEightPlayed"};
inline const StoredFlag IsStatsInstructionDisplayed{"IsStatsInstructionDisplayed"};
inline const StoredFlag isTakoStoryStartPlayed{"isTakoStoryStartPlayed"};
inline const StoredFlag isIkaStoryStartPlayed{"isIkaStoryStartPlayed"};
inline const StoredFlag isInkUpInteractiveTutorialPlayed{"isInkUpInteractiveTutorialPlayed"};
inline const StoredFlag IsSorryPlayed{"IsSorryPlayed"};
inline const StoredFlag IsCharacterUnlockedFirstTime{"IsCharacterUnlockedFirstTime"};

}  // namespace Once
