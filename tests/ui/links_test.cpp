/*
 * Presses links inside a text, opens addresses and scrolls long texts. The fixture reads one text
 * with two links through either of two components, which must pass the same steps in
 * expectLinksToWork. Touches aim at a character by its index: the place comes from the laid-out
 * text, and lit() reads the tint of each character back as a row of signs. The address test puts
 * its own Application in place to see what reaches the platform.
 */
#include "screens.h"

#include "engine/screens/text_layout.h"
#include "platform/application.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/small_windows.h"
#include "ui/parts/links.h"

using namespace pelagor;

namespace {

struct Links : Screens {
    Ref<Text> text = stage().create("text", RootCanvas())->add<Text>();
    Ref<TextLinks> links;

    template <class T> void read() {
        // Without its tags this is 22 characters: the first link covers 3 to 9 and the second 14
        // to 21. The indices below rest on that.
        text->text = "To <link=a>the sea</link> or <link=b>the shop</link>";
        links = text->object()->add<T>();
        links->OnClick += tell<std::string>("pressed ");
        play(0.1f);
    }
    Vec2 pixelOf(int character) {
        Box own = ownRect(*text->object());
        auto& letter = text->laidOut(own.size.x).characters[size_t(character)];
        // Half the letter's width to the right and a quarter of its size above the pen, which is
        // inside the letter and clear of its neighbours.
        return toWorld(*text->object(), text->penAt(letter, own) + Vec2{letter.advance / 2, letter.size / 4}).xy();
    }
    void touch(Touch::Phase phase, int character) {
        stage().input.touch(1, phase, pixelOf(character));
        // A step follows every touch, as a component that watches the finger sees it when time
        // passes.
        stage().step(0.05f);
    }
    std::string lit() {
        std::string all;
        for (int i = 0; i < 22; ++i) all += text->tintOf(i) == links->hoverColor ? '^' : '.';
        return all;
    }
    void expectLinksToWork() {
        // The link answers when the finger comes down. Sliding on to the second link and lifting
        // there presses nothing and puts the colour out.
        touch(Touch::Began, 5);
        EXPECT_EQ(heard(), "pressed ");
        EXPECT_EQ(lit(), "...^^^^^^^............");
        touch(Touch::Moved, 16);
        touch(Touch::Ended, 16);  // over another one
        EXPECT_EQ(lit(), "......................");
        touch(Touch::Began, 0);
        touch(Touch::Ended, 0);
        EXPECT_EQ(heard(), "");
    }
};

// Opens no page, but remembers its address.
struct Browser : Application {
    std::string opened;
    std::string dataPath() const override { return ""; }
    std::string persistentDataPath() const override { return ""; }
    std::string version() const override { return ""; }
    bool isNetworkReachable() const override { return true; }
    // The address is noted before it is judged, so opened also holds one that this refuses.
    bool openAddress(const std::string& address) override { return isPageOrStore(opened = address); }
    void quit() override {}
};

}  // namespace

TEST_F(Links, LightUpAndTellWhenTheyArePressed) {
    read<Get_HyperLink>();
    expectLinksToWork();
}
TEST_F(Links, AreFoundByWatchingTheFinger) {
    read<UpdateGetLink>();
    expectLinksToWork();
}

TEST_F(Links, BehindAWindowCantBePressed) {
    read<UpdateGetLink>();
    auto answer = tell<ENUM_DialogButtonType>("answered");
    std::vector buttons{ENUM_DialogButtonType::OK};
    auto window = UIWin_DialogSystem::Dialog_Window({"A", "question"}, answer, MustAnswer, buttons);
    play(0.5f);
    // The finger lands on the same letter as before, but the window now lies over it, and the link
    // must not answer.
    touch(Touch::Began, 5);
    touch(Touch::Ended, 5);
    EXPECT_EQ(heard(), "");
    window->DestroyMe();
    play(0.5f);  // or it would be a double click on the window
    expectLinksToWork();
}

TEST_F(Links, OnlyPagesOpen) {
    Browser browser;
    // Two of these are turned down before they reach the application, so opened stays empty. The
    // last one gets there and is refused by it: opened is filled, yet it counts as failed. A space
    // is encoded on the way.
    for (auto [url, opened] : {std::pair("https://here.org/a page", "https://here.org/a%20page"),
                               {"file:///etc/passwd", ""},
                               {"market://shop", ""},
                               {"httpx://a", "httpx://a"}}) {
        browser.opened.clear();
        auto window = CreateScreen<UIToolbar_WebView>(RootCanvas());
        window->OpenUrl(url, tell<>("failed"));
        EXPECT_EQ(browser.opened, opened);
        bool isOpen = std::string_view(url).starts_with("https://");
        EXPECT_EQ(bool(window), isOpen) << url;
        EXPECT_EQ(heard(), isOpen ? "" : "failed") << url;
        if (window) window->DestroyMe();
    }
    // The browser lives on this test's stack, so the shared pointer must not outlast it.
    Application::instance = nullptr;
}

TEST_F(Links, LongTextsScroll) {
    std::string all;
    // 200 times 20 characters, far more than the window can show at once.
    for (int i = 0; i < 200; ++i) all += "Cats count as crew. ";
    auto window = UIToolbar_ScrollData::Pop(all);
    play(0.5f);
    auto text = stage().findAnywhere("txt_Data");
    EXPECT_EQ(text->get<Text>()->text, all);
    EXPECT_GT(ownRect(*text).size.y, 700);
    press("btn_Close");
    EXPECT_FALSE(window);
    window = UIToolbar_ScrollData::Pop(all);
    // Going back closes the window just as its button does.
    back();
    EXPECT_FALSE(window);
}
