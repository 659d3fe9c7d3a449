// The music of each scene. A scene may have several playlists, by sub-group.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

namespace pelagor {

struct Data_Music {
    std::string FileName;
    int MaxVolume = 100;
};

struct ScenePlaylist {
    int SceneCode = -1, SubGroup = -1;
    std::string Name;
    std::vector<Data_Music> Music;

    std::int64_t Code() const { return KeyOf(SceneCode, SubGroup); }
    static std::int64_t KeyOf(int sceneCode, int subGroup) { return (std::int64_t(sceneCode) << 32) + subGroup; }
    std::optional<Data_Music> Draw(std::string_view besides = {}) const;  // one of them by chance, but not this one
    void SetupData(const SceneMusicXML& row);
};

class SceneMusicTable : public CodeTable<SceneMusicXML, ScenePlaylist> {
public:
    SceneMusicTable() : CodeTable("scenes") {}
    std::shared_ptr<const ScenePlaylist> GetPlaylist(int sceneCode, int subGroup) const {
        return Get(ScenePlaylist::KeyOf(sceneCode, subGroup));
    }
    std::optional<Data_Music> GetMusic(int sceneCode, int subGroup) const;  // one of the playlist, by chance
};

}  // namespace pelagor
