// Keeps two servers from using one folder: each would know only half of the rooms.
#pragma once
#include <string>

namespace Backend {

class FolderLock {
public:
  explicit FolderLock(const std::string& folder);  // creates a missing folder; throws if a server uses it
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

private:
  int file;
};

}  // namespace Backend
