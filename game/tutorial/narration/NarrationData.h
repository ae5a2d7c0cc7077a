#pragma once
// The story's dialogues, as "assets/narration.json" has them.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <string>
#include <vector>

NAMED_ENUM(eNarrationTemplateType, NONE, SingleChar, DoubleChar, DoubleCharWithImg, MAX)

struct NarrationDialogue {         // one line
    std::string m_dialogue;        // text key
    bool m_isRightAligned = false; // the second character speaks
    bool m_autoContinue = false;   // goes on by itself
    FIELDS(m_dialogue, m_isRightAligned, m_autoContinue)
};

struct NarrationInfo {
    eNarrationTemplateType m_narrationTemplateType = eNarrationTemplateType::NONE;
    bool m_disableBG = false;
    std::string m_npcName_1, m_npcName_2, m_centerImage; // pictures; empty for none
    float m_dialogueDelay = 0;                           // seconds after a line that goes on by itself
    std::vector<NarrationDialogue> m_dialogue;
    FIELDS(m_narrationTemplateType, m_disableBG, m_npcName_1, m_npcName_2, m_centerImage, m_dialogueDelay, m_dialogue)
};

struct NarrationData {
    std::string m_narrationId;
    std::vector<NarrationInfo> m_narrationInfo;
    FIELDS(m_narrationId, m_narrationInfo)
};

struct NarrationDataCollection {
    std::vector<NarrationData> m_narrationData;
    FIELDS(m_narrationData)
};
