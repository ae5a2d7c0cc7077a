#include "Film.h"

#include "engine/storage/GameFile.h"

#include <algorithm>

namespace {
struct FilmCollection {
    std::vector<Film> m_films;
    FIELDS(m_films)
};
} // namespace

const Film* FindFilm(const std::string& id) {
    static const auto all = engine::ReadGameFile<FilmCollection>("assets/films.json").m_films;
    const auto found = std::ranges::find(all, id, &Film::m_filmId);
    return found == all.end() ? nullptr : &*found;
}
