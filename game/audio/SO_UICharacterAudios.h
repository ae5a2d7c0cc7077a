#pragma once
// The sound of each superstar's upgrade in the menus.
#include <string>
#include <vector>

struct UICharacterAudioBinding {
    std::string characterShortName;
    bool isVO = false; // a voice line, else a sound at the model
    std::string upgradeAudio;
};

struct SO_UICharacterAudios {
    std::vector<UICharacterAudioBinding> CharacterAudios;

    static SO_UICharacterAudios Load();
    const UICharacterAudioBinding* GetAudioEventToPlay(const std::string& aShortName) const; // the first of that name
};
