#pragma once

#include "tools/pack/Content.h"

namespace tools {

// What obstacles tell about themselves before the player meets them, each in the file "NAME.obstacle.json" of
// its own bundle. Other bundles need it while the obstacle isn't loaded, so it is added to their lists:
//
//     {
//         "level": 6,                              // the first that has it; left out until there is one
//         "icon": "drawings/box 1_left",           // in goals
//         "portrait": "drawings/box 4_left",       // when it introduces itself; without it, the icon
//         "name": {"english": "Box"},
//         "text": {"english": "Match beside it to break it."}
//     }
class Obstacles {
public:
    Obstacles(const std::vector<Path>& files, const FindObstacle& find, Problems& problems);

    void AddTo(ContentBundle& bundle, PictureReader& pictures, Problems& problems) const;

private:
    struct Obstacle {
        Path File;
        std::string Name;
        int Id = 0;
        Json Content;
    };

    static Obstacle Read(const Path& file, const FindObstacle& find);

    std::vector<Obstacle> _all;
};

} // namespace tools
