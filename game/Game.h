#pragma once
// Registers all templates that code builds: bikes, tracks, effects and stages.
void DefineGame();
