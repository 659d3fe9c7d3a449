/*
 * Turns rows into playlists and draws a track from them by chance. GetMusic finds the playlist by
 * scene and sub-group and excludes no track by name.
 */
#include "config/scene_music.h"

#include "base/random.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"

namespace pelagor {

template class CodeTable<SceneMusicXML, ScenePlaylist>;

void ScenePlaylist::SetupData(const SceneMusicXML& row) {
    *this = {CodeDataToInt(row.Code), CodeDataToInt(row.SubGroup), row.Name, {}};
    for (auto& [file, volume] : row.Items) Music.push_back({file, volume});
}

std::optional<Data_Music> ScenePlaylist::Draw(std::string_view besides) const {
    auto others = Music;
    // Works on a copy, as the playlist is shared. Excluding the sole track leaves nothing, and the
    // result is none.
    std::erase_if(others, [=](auto& music) { return music.FileName == besides; });
    if (others.empty()) return {};

    int lot = chance().below(0, int(others.size()));
    return others[std::size_t(lot)];
}

std::optional<Data_Music> SceneMusicTable::GetMusic(int sceneCode, int subGroup) const {
    auto playlist = GetPlaylist(sceneCode, subGroup);
    return playlist ? playlist->Draw() : std::nullopt;
}

}  // namespace pelagor
