#include "game/widgets/text_auth_info.h"

#include "engine/ui/label.h"
#include "game/foundation/files/local_files.h"
#include "game/player_data/firebase_auth.h"

void Text_AuthInfo::OnStart() {
  if (auto label = node->Get<Label>())
    label->text = "UID: " + FirebaseAuth::UID() + "\n\rDEVICEID: " + ZTK::Device::uniqueDeviceId();
}

SCENE_NAMES(Text_AuthInfo)
