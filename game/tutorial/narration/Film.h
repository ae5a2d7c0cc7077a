#pragma once
// Short films, played in the game's scenes. "assets/films.json" describes their shots.
#include "engine/core/Fields.h"

#include <optional>
#include <string>
#include <vector>

struct FilmPlace { // metres along the lap, to the right of the road's middle, and up from it
    float at = 0, right = 0, up = 0;
    FIELDS(at, right, up)
};

struct FilmShot {
    std::string m_scene; // a track, or "MainMenu" for the garage
    float m_seconds = 4;
    FilmPlace m_from, m_to, m_lookAt; // the camera's way, and what it looks at
    std::optional<float> m_ridersAt;  // metres: the first of six, who ride as fast as the camera
    std::string m_caption;            // text key
    FIELDS(m_scene, m_seconds, m_from, m_to, m_lookAt, m_ridersAt, m_caption)
};

struct Film {
    std::string m_filmId;
    std::vector<FilmShot> m_shots;
    FIELDS(m_filmId, m_shots)
};

const Film* FindFilm(const std::string& id); // none for an unknown one
