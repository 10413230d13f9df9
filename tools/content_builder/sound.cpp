// Renders music from the scores in content/music, and effects and voices from the recipes in content/sound.
#include "engine/resources/files.h"
#include "tools/content_builder/content_plan.h"
#include "tools/sound/effects.h"
#include "tools/sound/music.h"

namespace {
// Increase these when the code renders sounds differently, so that all of them are rebuilt.
constexpr const char *scoreVersion = "2", *recipeVersion = "3";

// The lines of band.txt for the instruments in this score. Only these lines are inputs of the piece, so that a changed
// instrument doesn't rebuild pieces without it.
std::string InstrumentsOf(const std::string& score, const std::string& band) {
  std::string used, line;
  for (std::istringstream lines(band); std::getline(lines, line);)
    if (!line.empty() && line[0] != '#' && score.find(line.substr(0, line.find(' '))) != score.npos)
      used += line + '\n';
  return used;
}
}  // namespace

void PlanSound(ContentPlan& plan) {
  std::string band = (plan.source / "sound/band.txt").string();
  for (const auto& score : plan.Sources("music", ".txt"))
    plan.files.push_back({"sound/music/" + score.stem().string() + ".ogg",
                          [=] {
                            std::string text = ReadFile(score).value();
                            return scoreVersion + InstrumentsOf(text, ReadFile(band).value()) + text;
                          },
                          [=](const std::filesystem::path& file) {
                            Piece piece = RenderMusic(ReadScore(band, score.string()));
                            WriteOgg(file.string(), piece.sound, 0.5f, piece.rules);
                          }});
  for (const char* recipes : {"sound/effects.txt", "sound/voices.txt"})
    if (auto file = plan.source / recipes; std::filesystem::exists(file))
      for (const SoundRecipe& recipe : ReadRecipes(file.string()))
        plan.files.push_back(
            {"sound/" + recipe.name + ".ogg", [=] { return recipeVersion + recipe.text; },
             [=](const std::filesystem::path& out) { WriteOgg(out.string(), recipe.render(), 0.4f, recipe.rules); }});
}
