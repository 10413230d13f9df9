#include "engine/app/notices.h"

Global<AppNotices> appNotices;
