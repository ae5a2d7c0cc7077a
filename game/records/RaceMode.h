#pragma once
// What kind of race is run, where it comes from, and how hard its opponents are.
#include "engine/core/Names.h"

NAMED_ENUM(RACE_MODE, eNone, eRACING_BRAWL, eRAPTURE_RAMPAGE, eVAULT_RUN, eLAST_MAN_STANDING, eFASTEST_LAP,
           eLAP_ELIMINATION, eFTUE, eFTUE_2)

NAMED_ENUM(GAME_MODE, NONE = -1, eUNRANKED, eRANKED, eCAMPAIGN, MAX)

NAMED_ENUM(GAMEPLAY_DIFICULTY, eNONE = -1, eDUMB, eVERY_EASY, eEASY, eMEDIUM, eHARD, eINSANE, MAX)
