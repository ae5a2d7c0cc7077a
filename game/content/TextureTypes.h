#pragma once
// Which catalogue an item's picture stands in.
#include "engine/core/Names.h"

NAMED_ENUM(TextureTypes, None, Inventory, Currency, Energy, Score, Lootbox, CharacterArt, RaceModes, CharacterIcons,
           NarrationImages, Max)
NAMED_ENUM(CompositeIconSpriteTypes, Card, Icons, Ribbons)
