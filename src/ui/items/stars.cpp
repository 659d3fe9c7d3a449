/*
 * Switches on the first images of a numbered row of stars, all shining or all grey, and stops at
 * the first number without an image.
 */
#include "ui/items/stars.h"

#include "engine/screens/controls.h"

namespace pelagor {

std::string StarSprite(bool shines) { return shines ? "11_img_StarFight" : "11_img_StarFightGray"; }

void ShowStars(Object* cell, int stars, bool isPale) {
    for (int star = 0;; ++star) {
        auto image = findUi<Image>(cell, "img_Star_" + std::to_string(star), Among::All);
        if (!image) return;
        image->object()->setOn(star < stars);
        image->sprite = StarSprite(!isPale);
    }
}

}  // namespace pelagor
