// The title screen that players belong to: signed in, not yet, or without a server.
#pragma once

const char* TitleScene();
