// What the winner says after a match, and in which colour.
#pragma once
#include <string>

#include "engine/core/component.h"

struct MatchSummary;

struct QuoteData {
  Color color;
  std::string quote;
};

class View_PVPGameOverQuote : public Component {
public:
  // Chosen by how many bubbles the winner has left: enough for the finisher; fewer, but more than 5; 5 or fewer.
  Color quoteColor_Bubbles20, quoteColor_Bubbles19, quoteColor_Bubbles5;
  Color quoteColor_Draw, quoteColor_SpecialOpponent, quoteColor_TimeOut;

  QuoteData GetQuoteData() const;
  QuoteData GetQuoteData(const MatchSummary& match) const;

  SCENE_COMPONENT(View_PVPGameOverQuote, Component)
};
