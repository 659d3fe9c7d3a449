// The scene Controls_Widgets: all that screens share and that needs code, with things to try it on.
#pragma once
#include "ui/player/common_top.h"

namespace pelagor {

class WidgetShow : public Component {
public:
    void started() override;

private:
    void showCards();
    void showQuantity();
    void showLists();
    void showNumbers();
    void showItems();

    Ref<UITool_Resources> resources_;
    int wood_ = 900;
};

}  // namespace pelagor
