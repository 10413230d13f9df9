// Where the game's files lie, and how to read and write them: the content it ships with, and each player's own folder.
// Paths into the content have forward slashes and start below `content/`: "panels/shop.xml".
#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The content lies beside the program: what was built in `build/content`, what needs no building in `content`.
// VORLANK_CONTENT names another place to look first. Earlier folders win.
const std::vector<std::filesystem::path>& ContentFolders();
std::string ContentFile(const std::string& path);  // where that file lies on disk; empty when there is none
std::vector<std::string> ContentFiles(
    const std::string& folder);  // all files below it, as ContentFile takes them, sorted

// Everything that belongs to one player on this computer: preferences, records, pictures taken.
const std::filesystem::path& ProfileFolder();
void SetProfileFolder(const std::filesystem::path& folder);  // before anything is read from it; made when missing

std::optional<std::string> ReadFile(const std::filesystem::path& file);  // none when it can't be read

// Replaces the whole file or leaves the old one as it was, whatever happens meanwhile. Makes missing folders.
// Throws std::runtime_error with a sentence for the player: "The disk is full: ... was not saved."
void WriteFile(const std::filesystem::path& file, std::string_view content);
// The last step of it, for files that somebody else has written: what lies beside the file takes its place, and a power
// cut leaves the old one or the new one.
void PutInPlace(const std::filesystem::path& fresh, const std::filesystem::path& file);

bool LacksSpace(const std::filesystem::path& folder);  // its disk is as good as full

// For what nobody could make again: a copy beside the file takes its place when it is damaged or missing, and the
// folder has a reserve file that is given up for it when the disk is full.
void WriteTwice(const std::filesystem::path& file, std::string_view content);
// None when neither is good. A damaged file is put aside as FILE.damaged; one that can't be read stays where it is.
std::optional<std::string> ReadEither(const std::filesystem::path& file,
                                      const std::function<bool(const std::string&)>& isGood);
