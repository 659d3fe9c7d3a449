// The board beside a building of the island: its name, and a mark when something new waits there.
#pragma once
#include "engine/screens/sprite_renderer.h"

#include <optional>
#include <span>
#include <string>

namespace pelagor {

enum class ENUM_UIScene;

// A building of the island, or what a menu entry leads to.
struct DataUI_Home_Building {
    ENUM_UIScene SceneType{};
    bool IsOpen = false;
    std::string TitleName;
    int LimitLevel = 0;  // of the player, to enter

    bool Unlocked() const;
    bool Usable() const { return IsOpen && Unlocked(); }
};

class Mono2D_Home_Signage : public Component {
public:
    using IsNew = Delegate<bool()>;
    static Ref<Mono2D_Home_Signage> Create(Object* building, Vec3 position);

    void SetData(std::optional<DataUI_Home_Building> data, IsNew getIsNew);
    void Show(bool animation);
    void Hide(bool animation);
    void RefreshIsNew();
    void KeepClear(std::span<const Box> bars);  // it fades away where it comes near one of them; in pixels

private:
    bool isUsable() const { return data_ && data_->Usable(); }
    void showName(const std::string& name);
    Routine changeAlpha(float to);
    void setAllAlpha(float alpha);

    Ref<SpriteRenderer> spr_Main = child("spr_Main"), spr_IsNew = child("spr_IsNew");
    Ref<Text> txt_SignageName = child("txt_SignageName");
    IsNew getIsNew_;
    std::optional<DataUI_Home_Building> data_;
    float alpha_ = 1;
    float clear_ = 1;  // the part of alpha_ that nearby bars leave
};

}  // namespace pelagor
