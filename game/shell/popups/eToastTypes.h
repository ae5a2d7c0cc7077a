/*
 * Names the kinds of toast, which decide its colour and duration.
 */
#pragma once
#include "engine/core/Names.h"

NAMED_ENUM(eToastTypes, DEFAULT = 1, WARNING, POSITIVE, NEGATIVE, MAX)
