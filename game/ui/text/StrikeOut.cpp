/*
 * Finds a part of a label's text in the layout, centres the stick on it and makes it 1.3 times as
 * wide as the part, with its thickness kept. If the part isn't found, the stick stays as it was.
 */
#include "ui/text/StrikeOut.h"

#include "engine/text/Label.h"

namespace game {

void StrikeOut(std::string_view part, Label& label, RectTransform& stick)
{
    if (const std::optional<Rect> place = label.Layout().Find(part)) {
        stick.SetLocalPosition(Vec3(place->Center(), 0));
        stick.SetSizeDelta({place->Size().x * 1.3f, stick.SizeDelta().y});
    }
}

} // namespace game
