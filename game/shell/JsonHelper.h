#pragma once
#include "game/backend/ozyx/JsonHelper.h"

using OzyX::JsonHelper;
