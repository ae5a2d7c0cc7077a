#pragma once
// Registers the templates that are built by code, not by a layout file: bikes, tracks, effects and stages.
void DefineGame();
