// The lines of two who play, as the server hears them: whose is silent since when, and who therefore pays when their
// match breaks off. That is whose line failed first, and never both.
#pragma once
#include <array>
#include <chrono>
#include <optional>

namespace Backend {

enum class Side { Nobody, Host, Guest };

class TwoLines {
public:
  using Time = std::chrono::steady_clock::time_point;

  void Meet(Time now);                                // what they did before is their own affair
  void Hear(bool guest, Time now, bool matchIsOver);  // then nobody minds how long he was silent

  bool IsSilent(bool guest, Time now) const;           // for so long that he can't be waited for
  std::optional<Side> WhoGaveUp(Time now) const;       // none: both are there. Nobody: both lines failed at once
  Side WhoPaysWhenLeaves(bool guest, Time now) const;  // he, unless the other one is silent at that moment
  Side WhoIsGivenUp(Time now) const;                   // by the other one's game, in a moment

private:
  struct Line {
    Time heard, back;
    std::optional<Time> silentSince;  // of a long silence, until some seconds of talk have followed
  };
  std::optional<Time> SilentSince(bool guest, Time now) const;
  std::array<Line, 2> lines;  // host's and guest's
};

}  // namespace Backend
