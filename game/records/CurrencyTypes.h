#pragma once
#include "engine/core/Names.h"

NAMED_ENUM(eCurrencyTypes, NONE, GEMS, COINS, ENHANCERS, TRAINING_CARDS, UPGRADE_METALS, RACE_KEYS, MAX)
