#include <set>

#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/VeliskSlider.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

class EmptyPanel : public Component {
public:
    void Created() override { titleText->SetText("ready"); }
    void FirstEnabled() override { wasShown = true; }

    Label* FIELD(titleText);
    Button* FIELD(closeButton);
    Image* FIELD(picture);
    Node* FIELD(holder);
    VeliskSlider* FIELD(progress);
    bool wasShown = false;
};
COMPONENT(EmptyPanel)

void PressWithControl(TestGame& game, Key key)
{
    Input::Handle({.kind = InputEvent::Kind::KeyDown, .key = Key::Control});
    game.driver->Press(key);
    Input::Handle({.kind = InputEvent::Kind::KeyUp, .key = Key::Control});
}

TEST(Widgets, APanelWorksBeforeItHasALayout)
{
    TestGame game;
    Templates::Read("panel EmptyPanel class=EmptyPanel", "test");
    auto* panel = Templates::Make("EmptyPanel", Scene::Root(), Templates::Shown::No)->Get<EmptyPanel>();
    EXPECT_EQ(panel->titleText->Text(), "ready");
    EXPECT_FALSE(panel->wasShown);
    EXPECT_EQ(Templates::Check("EmptyPanel").size(), 5u);
    panel->node->SetActive(true);
    EXPECT_TRUE(panel->wasShown);
}

TEST(Widgets, ATapReachesOnlyTheFrontWidget)
{
    TestGame game;
    Templates::Read(
        "panel Front\n"
        "  btn below 0 0 200 100\n"
        "  img cover 0 0 300 200 alpha=1\n",
        "test");
    Node* panel = game.Show("Front");
    int clicks = 0;
    panel->Find("below")->Get<Button>()->click.Add([&] { clicks++; });
    try {
        game.Tap("Front/below");
        FAIL() << "the tap went through the cover";
    } catch (const Driver::Failure& failure) {
        EXPECT_STREQ(failure.what(), "\"Front/below\" is covered by \"Main/Panels/UIRoot/Front/cover\"");
    }
    panel->Find("cover")->Get<Group>()->blocksTouches = false;
    game.Tap("Front/below");
    EXPECT_EQ(clicks, 1);
    panel->Find("cover")->Get<Group>()->blocksTouches = true;
    panel->Find("cover")->SetScale(0);
    game.Tap("Front/below");
    EXPECT_EQ(clicks, 2);
}

TEST(Widgets, ADragCancelsTheClickAndMovesTheViewAroundTheButton)
{
    TestGame game;
    Templates::Read(
        "panel Scrolling\n"
        "  btn other 0 200 200 100\n"
        "  scroll view 0 0 200 200\n"
        "    btn one 0 0 180 180\n",
        "test");
    Node* panel = game.Show("Scrolling");
    auto* view = panel->GetWithin<ScrollView>();
    view->scrollContent->area->SetSizeDelta({0, 400});
    int clicks = 0;
    view->node->GetWithin<Button>()->click.Add([&] { clicks++; });
    Vec2 place = game.driver->PlaceOf("one");

    Vec2 before = view->scrollContent->area->Anchored();
    game.driver->Drag(place, place + Vec2{0, 9}, 0.1);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(view->scrollContent->area->Anchored(), before);
    game.driver->Drag(place, place + Vec2{0, 50}, 0.1);
    EXPECT_EQ(clicks, 1);
    EXPECT_GT(view->scrollContent->area->Anchored().y, before.y + 40);

    panel->Find("other")->Get<Button>()->click.Add([&] { clicks++; });
    place = game.driver->PlaceOf("other");
    game.driver->Drag(place, place + Vec2{0, 20}, 0.1);
    EXPECT_EQ(clicks, 2) << "a finger slipped where nothing can be dragged, and the tap was lost";
    game.driver->Drag(place, place + Vec2{0, 100}, 0.1);
    EXPECT_EQ(clicks, 2) << "the finger left the button";
}

TEST(Widgets, ATextBeginsAtItsTopWhenItIsNewOrOpenedAgain)
{
    TestGame game;
    Templates::Read(
        "panel Reading\n"
        "  node view 0 0 200 200 class=ScrollView scrollContent=/view/words\n"
        "    txt words 0 0 200 200 class=TextFit wrap=true align=0,1\n",
        "test");
    Node* panel = game.Show("Reading");
    auto* words = panel->GetWithin<Label>();
    auto text = [](const char* line) {
        std::string lines;
        for (int i = 0; i < 60; i++) lines += line;
        return lines;
    };
    auto flick = [&] {
        Vec2 place = game.driver->PlaceOf("Reading/view");
        game.driver->Drag(place, place + Vec2{0, 80}, 0.1);
        EXPECT_GT(words->node->area->Anchored().y, 40);
    };
    words->SetText(text("one\n"));
    game.Step(0.1);
    flick();
    words->SetText(text("two\n"));
    game.Step(0.5);
    EXPECT_EQ(words->node->area->Anchored().y, 0) << "the new text went on gliding like the one before";
    flick();
    panel->SetActive(false);
    game.Step(0.1);
    panel->SetActive(true);
    game.Step(0.5);
    EXPECT_EQ(words->node->area->Anchored().y, 0);
}

TEST(Widgets, ValuesReportRealChangesOnly)
{
    TestGame game;
    Templates::Read(
        "panel Values\n"
        "  node group class=ToggleGroup\n"
        "    toggle a 0 50 50 50 chosen=true\n"
        "      img On 0 0 50 50\n"
        "    toggle b 60 50 50 50\n"
        "      img On 0 0 50 50\n",
        "test");
    Node* panel = game.Show("Values");
    std::string log;
    auto* a = panel->FindBelow("a")->Get<Toggle>();
    auto* b = panel->FindBelow("b")->Get<Toggle>();
    a->changed.Add([&](bool on) { log += on ? "a+ " : "a- "; });
    b->changed.Add([&](bool on) { log += on ? "b+ " : "b- "; });
    game.Tap("Values/b");
    game.Tap("Values/b");
    EXPECT_EQ(log, "a- b+ ");
    EXPECT_TRUE(game.Visible("b/On"));
    EXPECT_FALSE(game.Visible("a/On"));
}

TEST(Widgets, AFieldInsertsOnlyLettersThatItsFilterAllows)
{
    TestGame game;
    Templates::Read("panel Typing\n  input name 0 0 300 60 limit=4\n  btn other 0 -100 100 60\n", "test");
    auto* field = game.Show("Typing")->GetWithin<InputField>();
    field->filter = [](const std::string&, size_t, char32_t letter) { return letter == 'x' ? 0 : letter; };
    std::string ended;
    field->ended.Add([&](const std::string& text) { ended = text; });
    game.Tap("Typing/name");
    game.driver->Type("龙x岛ab多");
    game.driver->Press(Key::Backspace);
    game.driver->Press(Key::Home);
    game.driver->Type("小");
    EXPECT_EQ(field->Text(), "小龙岛a");
    PressWithControl(game, Key::A);
    game.driver->Type("x");
    EXPECT_EQ(field->Text(), "小龙岛a") << "a letter that is not allowed deleted the text";
    game.driver->Type("岛");
    EXPECT_EQ(field->Text(), "岛") << "the letter before ended the selection";
    game.driver->Press(Key::G);
    EXPECT_FALSE(Input::WentDown(Key::G)) << "a letter typed into the field also worked as a shortcut";
    game.driver->Press(Key::Enter);
    Input::Handle({.kind = InputEvent::Kind::KeyDown, .key = Key::Enter, .repeated = true});
    EXPECT_FALSE(Input::IsHeld(Key::Enter)) << "the key that ended the typing also works as a shortcut";
    EXPECT_EQ(ended, "岛");
    game.driver->Type("y");
    EXPECT_EQ(field->Text(), "岛");
}

TEST(Widgets, AnExceptionAfterEnterInAFieldDoesNotEndTheGame)
{
    TestGame game;
    Templates::Read("panel Form\n  input name 0 0 300 60\n  btn send 0 -80 200 60 enter=true\n", "test");
    Node* form = game.Show("Form");
    form->GetWithin<InputField>()->Focus();
    form->GetWithin<Button>()->click.Add([] { throw std::runtime_error("not sent"); });
    ExpectException("not sent");
    game.driver->Press(Key::Enter);
}

TEST(Widgets, AFieldRefusesLettersThatDoNotFitOrCannotBeShown)
{
    TestGame game;
    Templates::Read("panel Typing\n  input name 0 0 300 60 bytes=10\n", "test");
    auto* field = game.Show("Typing")->GetWithin<InputField>();
    game.Tap("Typing/name");
    game.driver->Type("龙🐉岛\u200B大大a");
    EXPECT_EQ(field->Text(), "龙岛大a");
    field->SetText("合成的龙");
    EXPECT_EQ(field->Text(), "合成的");
}

TEST(Widgets, ControlASelectsTheTextAndTheNextLetterReplacesIt)
{
    TestGame game;
    Templates::Read("panel Typing\n  input name 0 0 300 60 text=before\n", "test");
    auto* field = game.Show("Typing")->GetWithin<InputField>();
    auto mark = [&] { PressWithControl(game, Key::A); };
    game.Tap("Typing/name");
    mark();
    game.driver->Press(Key::N);  // the window reports the key first, then its letter
    game.driver->Type("new");
    EXPECT_EQ(field->Text(), "new");
    mark();
    game.driver->Press(Key::Left);
    game.driver->Type("a ");
    EXPECT_EQ(field->Text(), "a new");
    mark();
    game.driver->Press(Key::Backspace);
    EXPECT_EQ(field->Text(), "");
}

TEST(Widgets, AFieldCopiesCutsAndPastesTheSelectedText)
{
    TestGame game;
    Templates::Read(
        "panel Typing\n  input code 0 100 300 60 text=DRAGON-2027 limit=14\n  input secret 0 0 300 60 hidden=true\n",
        "test");
    auto* field = game.Show("Typing")->Find("code")->Get<InputField>();
    game.Tap("Typing/code");
    for (Key key : {Key::A, Key::C, Key::V, Key::V}) PressWithControl(game, key);
    EXPECT_EQ(field->Text(), "DRAGON-2027DRA");
    for (Key key : {Key::A, Key::X}) PressWithControl(game, key);
    EXPECT_EQ(field->Text(), "");
    EXPECT_EQ(Device::Clipboard(), "DRAGON-2027DRA");

    game.Tap("Typing/secret");
    game.driver->Type("1234");
    for (Key key : {Key::A, Key::C}) PressWithControl(game, key);
    EXPECT_EQ(Device::Clipboard(), "DRAGON-2027DRA");
    // A player may paste a whole book by mistake. The field takes only 1,000 letters at once, or the game would stall.
    Device::SetClipboard(std::string(64'000, 'x'));
    for (Key key : {Key::A, Key::V}) PressWithControl(game, key);
    const Node* secret = field->node->Parent()->Find("secret");
    EXPECT_EQ(secret->Get<InputField>()->Text().size(), 1000u);
    EXPECT_EQ(text::Length(secret->GetWithin<Label>()->Text()), 1000u) << "a part of the text cannot be seen";
}

// A click to the left of a letter of the field, counted from 0 in the text. Line breaks count as letters, too.
void ClickBefore(TestGame& game, const InputField& field, size_t letter)
{
    auto* label = field.node->GetWithin<Label>();
    const Vec2 corner = label->Letters()[letter].corners[0].place + Vec2{1, 4};
    game.driver->Tap(Canvas::Of(*field.node)->GetCamera()->WorldToScreen(label->node->ToWorld(Vec3(corner))));
}

TEST(Widgets, AClickPutsTheCaretIntoTheText)
{
    TestGame game;
    Templates::Read(
        "panel Typing\n  input line 0 200 300 60\n  input secret 0 100 300 60 hidden=true\n"
        "  input letter 0 0 300 120 lines=true\n",
        "test");
    Node* panel = game.Show("Typing");
    const std::string address = "a.long.address.of.mine@some-provider-of-mail.example.com";
    const struct {
        const char* field;
        std::string text;
        size_t letter;
    } cases[] = {{"line", "an egg", 3},         {"line", "<b>egg", 2},         {"secret", "123456", 4},
                 {"letter", "one\n\nthree", 4}, {"letter", "one\n\nthree", 6}, {"letter", "one\n\nthree", 3}};
    for (const auto& [name, text, letter] : cases) {
        auto* field = panel->Find(name)->Get<InputField>();
        for (bool isFocused : {false, true}) {
            field->Leave();
            field->SetText(text);
            if (isFocused) field->Focus();
            ClickBefore(game, *field, letter);
            game.driver->Type("X");
            EXPECT_EQ(field->Text(), text.substr(0, letter) + "X" + text.substr(letter)) << name;
            game.Step(1);  // so that the next click makes no double click
        }
    }

    // The beginning of a long text is out of sight while the player writes at its end.
    auto* field = panel->Find("line")->Get<InputField>();
    field->SetText(address);
    field->Focus();
    for (const char* typed : {"X", "Y"}) {  // the text stays where it is, so the second click hits the same letter
        ClickBefore(game, *field, address.size() - 5);
        game.driver->Type(typed);
        game.driver->Press(Key::Backspace);
        game.Step(1);
    }
    game.driver->Type("Z");
    EXPECT_EQ(field->Text(), address.substr(0, address.size() - 5) + "Z" + address.substr(address.size() - 5));

    for (size_t fromEnd : {9, 5}) ClickBefore(game, *field, address.size() - fromEnd);
    game.driver->Type("W");
    EXPECT_NE(field->Text(), "W") << "two clicks at different places selected the text";
    game.Step(1);
    for (size_t fromEnd : {5, 4}) ClickBefore(game, *field, address.size() - fromEnd);
    game.driver->Type("new");
    EXPECT_EQ(field->Text(), "new") << "a double click should have selected the text";
}

TEST(Widgets, KeysLeadThroughTheLinesOfAText)
{
    TestGame game;
    Templates::Read("panel Typing\n  input letter 0 0 300 300 lines=true\n", "test");
    auto* field = game.Show("Typing")->GetWithin<InputField>();
    const std::string text = "aaaa\n\naaaa\naaaa";
    const struct {
        std::vector<Key> keys;
        size_t place;  // where the next letter goes
    } cases[] = {{{Key::Up}, 10},
                 {{Key::Home, Key::Up}, 6},
                 {{Key::Left, Key::Left, Key::Up, Key::End}, 10},
                 {{Key::Up, Key::Up}, 5},
                 {{Key::Up, Key::Up, Key::Up, Key::Home}, 0},
                 {{Key::Home, Key::Up, Key::Down}, 11},
                 {{Key::Down, Key::Down}, 15}};
    for (const auto& [keys, place] : cases) {
        field->Leave();
        field->SetText(text);
        field->Focus();
        for (Key key : keys) game.driver->Press(key);
        game.driver->Type("X");
        EXPECT_EQ(field->Text(), text.substr(0, place) + "X" + text.substr(place));
    }
    field->SetText("aaaa\n");
    for (Key key : {Key::Up, Key::End}) game.driver->Press(key);
    game.driver->Type("X");
    EXPECT_EQ(field->Text(), "aaaaX\n") << "the key left its line for the empty one at the end";
}

TEST(Widgets, KeysLeadThroughWordsAndFieldsAndTakeChangesBack)
{
    TestGame game;
    Templates::Read("panel Typing\n  input name 0 100 300 60\n  input off 0 0 300 60 off\n  input place 0 0 300 60\n",
                    "test");
    auto* field = game.Show("Typing")->Find("name")->Get<InputField>();
    game.Tap("Typing/name");
    game.driver->Type("two green eggs");
    for (Key key : {Key::Left, Key::Left, Key::Backspace}) PressWithControl(game, key);
    EXPECT_EQ(field->Text(), "green eggs");
    PressWithControl(game, Key::Delete);
    EXPECT_EQ(field->Text(), "eggs");
    PressWithControl(game, Key::A);
    game.driver->Type("by mistake");
    for (int i = 0; i < 3; i++) PressWithControl(game, Key::Z);
    EXPECT_EQ(field->Text(), "two green eggs");

    game.driver->Press(Key::Tab);
    EXPECT_EQ(InputField::Focused()->node->Name(), "place");
    PressWithControl(game, Key::Z);
    EXPECT_EQ(field->Text(), "two green eggs");
    game.driver->Type("小龙岛Ray");
    for (int i = 0; i < 2; i++) PressWithControl(game, Key::Backspace);
    EXPECT_EQ(InputField::Focused()->Text(), "小龙");
    game.driver->Press(Key::Tab);
    EXPECT_TRUE(field->IsFocused());
    game.driver->Press(Key::Escape);
    EXPECT_FALSE(Input::WentUp(Key::Escape)) << "the key also closes the window with the other text";

    field->Focus();
    InputField::Handle({.kind = InputEvent::Kind::Composition, .text = "xiao"});
    EXPECT_EQ(field->node->GetWithin<Label>()->Text(), "xiao") << "the word is composed beside the old text";
    game.driver->Type("小");
    EXPECT_EQ(field->Text(), "小") << "the old text was not selected";
    field->hidden = true;
    InputField::Handle({.kind = InputEvent::Kind::Composition, .text = "xiao"});
    EXPECT_EQ(field->node->GetWithin<Label>()->Text(), "●●●●●") << "the input method shows the password";
}

TEST(Widgets, TheEndOfALongTextStaysVisibleWhileItIsTyped)
{
    TestGame game;
    Templates::Read("panel Typing\n  input line 0 200 300 60\n  input letter 0 0 300 100 lines=true\n", "test");
    Node* panel = game.Show("Typing");
    auto seesTheEnd = [&](const char* name) {
        Node* view = panel->Find(name)->Find("View");
        const Label::Letter& last = view->GetWithin<Label>()->Letters().back();
        // False if the label leaves out the end of the text.
        if (last.source + 1 < text::Length(panel->Find(name)->Get<InputField>()->Text())) return false;
        Vec3 end = view->Find("Text")->ToWorld(Vec3((last.corners[0].place + last.corners[2].place) / 2));
        return view->Get<Mask>()->Contains(end);
    };
    game.Tap("Typing/line");
    game.driver->Type("a.long.address.of.mine@some-provider-of-mail.example.com");
    game.Step(0.1);
    EXPECT_TRUE(seesTheEnd("line"));
    game.Tap("Typing/letter");
    for (int line = 0; line < 9; line++) {
        game.driver->Type("x");
        game.driver->Press(Key::Enter);
    }
    game.driver->Type("the end");
    game.Step(0.1);
    EXPECT_TRUE(seesTheEnd("letter"));
}

TEST(Widgets, TypedLettersStayInTheirLine)
{
    TestGame game;
    Templates::Read("panel Typing\n  input letter 0 0 300 200 lines=true\n", "test");
    Label* words = game.Show("Typing")->GetWithin<Label>();
    game.Tap("Typing/letter");
    size_t most = 0;
    for (int i = 0; i < 20; i++) {
        game.driver->Type("龙");
        const auto& letters = words->Letters();
        auto isAbove = [&](const Label::Letter& one) { return one.baseline == letters[0].baseline; };
        size_t above = size_t(std::ranges::count_if(letters, isAbove));
        EXPECT_GE(above + 1, most) << "a written letter moved to the next line, not only the caret";
        most = std::max(most, above);
    }
}

TEST(Widgets, AButtonThatIsClickedFastKeepsItsSize)
{
    TestGame game;
    Templates::Read("panel Shop\n  btn buy 0 0 200 100\n", "test");
    Node* buy = game.Show("Shop")->Find("buy");
    Vec2 place = game.driver->PlaceOf("Shop/buy");
    for (int click = 0; click < 5; click++) {
        game.driver->Hold(place, place, 0.07);
        game.driver->Release();
        game.Step(0.05);
    }
    game.Step(0.5);
    EXPECT_NEAR(buy->Scale().x, 1, 0.001);

    Tweens::To(buy, Scale.y, 1, 0.2f).From(0.5f);
    game.Step(0.1);
    game.driver->Hold(place, place, 0.2);
    game.driver->Release();
    game.Step(0.5);
    EXPECT_EQ(buy->Scale().y, 1) << "the button was pressed while it unfolded, and stays flat";
}

TEST(Widgets, AButtonCanBeClickedAtItsRimAndOnTheNameBelowIt)
{
    TestGame game;
    Templates::Read("panel Shop\n  btn buy 0 0 200 100\n    txt name 0 -55 100 30\n", "test");
    int clicks = 0;
    game.Show("Shop")->GetWithin<Button>()->click.Add([&] { clicks++; });
    for (float y : {49.0f, -65.0f}) {
        Vec2 place = game.driver->PlaceOf("Shop/buy") + Vec2(0, y);
        game.driver->Hold(place, place, 0.1);
        game.driver->Release();
        game.Step(0.5);
    }
    EXPECT_EQ(clicks, 2);
}

TEST(Widgets, AButtonGrowsBackEvenIfItIsSwitchedOffOrReturnsToItsPool)
{
    TestGame game;
    Templates::Read("panel Sign\n  btn open 0 0 200 100\n", "test");
    Node* node = game.Show("Sign")->Find("open");
    auto* open = node->Get<Button>();
    Vec2 place = game.driver->PlaceOf("Sign/open");
    game.driver->Hold(place, place, 0.1);
    EXPECT_LT(node->Scale().x, 0.96);
    open->interactable = false;
    game.driver->Release();
    game.Step(0.5);
    EXPECT_EQ(node->Scale().x, 1);

    open->interactable = true;
    open->click.Add([node] {
        node->SetActive(false);
        EndLife(node);
    });
    game.driver->Hold(place, place, 0.1);
    game.driver->Release();
    EXPECT_FALSE(node->IsActive());
    game.Step(0.5);
    EXPECT_EQ(node->Scale().x, 1);
}

TEST(Widgets, QuickTapsDoNotReachTheWindowThatTheFirstOneOpened)
{
    TestGame game;
    Templates::Read(
        "panel Below\n  btn open 0 0 200 100\n"
        "panel Above\n  btn buy 0 0 200 100\n",
        "test");
    Node* below = game.Show("Below");
    int bought = 0;
    below->GetWithin<Button>()->click.Add(
        [&] { game.Show("Above")->GetWithin<Button>()->click.Add([&] { bought++; }); });
    Vec2 place = game.driver->PlaceOf("Below/open");
    auto tap = [&](double seconds) {
        game.driver->Hold(place, place, seconds);
        game.driver->Release();
        game.Step(0.25);
    };
    tap(0.9);  // by a slow hand
    tap(0.2);
    tap(0.2);
    EXPECT_EQ(bought, 0);
    tap(0.2);
    EXPECT_EQ(bought, 1) << "the button does nothing as long as the player taps on";
}

TEST(Widgets, AButtonIgnoresASlowPressThatBeganBeforeItTookClicks)
{
    TestGame game;
    Templates::Read("panel Shop class=Group\n  btn buy 0 0 200 100\n", "test");
    Node* shop = game.Show("Shop");
    auto* buy = shop->GetWithin<Button>();
    int clicks = 0;
    buy->click.Add([&] { clicks++; });
    Vec2 place = game.driver->PlaceOf("Shop/buy");
    auto press = [&](bool isOn) {
        shop->Get<Group>()->interactable = isOn;
        game.driver->Hold(place, place, 0.8);
        shop->Get<Group>()->interactable = true;
        game.driver->Release();
        return clicks;
    };
    buy->Rest(0.5);
    EXPECT_EQ(press(true), 0) << "the button rested";
    EXPECT_EQ(press(false), 0) << "its window was off";
    EXPECT_EQ(press(true), 1);
}

TEST(Widgets, QuickFlicksPushOneCardAwayAfterTheOther)
{
    TestGame game;
    Templates::Read("panel Pile\n  img lower 0 0 200 300 class=Group\n  img upper 0 0 200 300 class=Group\n", "test");
    Node* pile = game.Show("Pile");
    for (Node* card : pile->Children()) {
        card->GetOrAdd<PointerEvents>()->endDrag.Add([card](const Pointer&) { card->SetActive(false); });
    }
    Vec2 place = game.driver->PlaceOf("Pile/upper");
    for (const char* card : {"Pile/upper", "Pile/lower"}) {
        game.driver->Drag(place, place + Vec2{100, 0}, 0.1);
        game.Step(0.1);
        EXPECT_FALSE(game.Visible(card)) << card;
    }
}

TEST(Widgets, APriceStandsInTheMiddleOfItsButtonWithItsIcon)
{
    TestGame game;
    Templates::Read(
        "panel Buying\n"
        "  node row 0 0 200 50 dir=right gap=6,0\n"
        "    img icon 0 0 40 40\n"
        "    txt price 0 0 10 40 fit=true text=5\n",
        "test");
    Node* panel = game.Show("Buying");
    Node *icon = panel->FindBelow("icon"), *price = panel->FindBelow("price");
    for (const char* text : {"5", "1250", "as much as has no room beside the icon"}) {
        price->Get<Label>()->SetText(text);
        game.Step(0.1);
        float left = icon->Position().x - 20, right = price->Position().x + price->area->Size().x / 2;
        EXPECT_NEAR(left, -right, 0.1) << text;
        EXPECT_LE(right, 100.1f) << text;
    }
}

TEST(RichText, ReadsTagsAndLeavesTheRestAsText)
{
    struct {
        const char* text;
        const char* letters;
    } cases[] = {{"<color=#FF0000>ab</color>c", "abc"},
                 {"<#00ff00>x</color>", "x"},
                 {"a < b <unknown> c", "a < b <unknown> c"},
                 {"<size=30>大</size>", "大"},
                 {"<link=\"guide\">go</link>", "go"},
                 {"<color=nothing>x", "<color=nothing>x"},
                 {"\u202Ea\u200B\tb\n", "ab\n"}};
    for (auto& c : cases) {
        std::u32string letters;
        for (const auto& letter : RichText::Read(c.text).letters) letters += letter.code;
        EXPECT_EQ(text::Encode(letters), c.letters);
    }
    auto sprite = RichText::Read("5<sprite name=icon_coin>");
    EXPECT_EQ(sprite.names[size_t(sprite.letters[1].name)], "icon_coin");

    std::string name = "<color=red><sprite name=x>";
    std::u32string plain;
    for (const auto& letter : RichText::Read(RichText::Escape(name)).letters) plain += letter.code;
    EXPECT_EQ(text::Encode(plain), name);
}

// Labels lay out and draw each letter, also those without a width, which another player's name may have by the million.
TEST(RichText, CutsEndlessNames)
{
    std::string name = "ab";
    for (int i = 0; i < 1'000'000; i++) name += "\u0305";
    EXPECT_LE(RichText::Read(RichText::Escape(name)).letters.size(), 1000u);
}

// If each "<" were a reason to search the rest of the text, this would take minutes.
TEST(RichText, ReadsAMillionBracketsAtOnce)
{
    EXPECT_EQ(RichText::Read(std::string(1'000'000, '<') + ">").letters.size(), 1'000'001u);
}

TEST(Labels, TellWhichLinkWasTapped)
{
    TestGame game;
    Templates::Read(
        "panel Page\n"
        "  img back 0 0 400 300\n"
        "  txt words 0 0 200 40 text=\"<link=guide>read on</link>\"\n",
        "test");
    std::string tapped;
    game.Show("Page")->Find("words")->Get<Label>()->linkClicked.Add([&](const std::string& link) { tapped = link; });
    game.Tap("Page/words");
    EXPECT_EQ(tapped, "guide");
}

TEST(Labels, BreakShrinkAndEndInDots)
{
    TestGame game;
    Templates::Read(
        "panel Words\n"
        "  txt wide 0 0 120 30 text=一二三四五六七八九十\n"
        "  txt tall 0 0 140 300 wrap=true text=\"three small words here\"\n",
        "test");
    Node* panel = game.Show("Words");
    auto* wide = panel->Find("wide")->Get<Label>();
    EXPECT_EQ(wide->PreferredSize().x, 220);
    auto& letters = wide->Letters();
    EXPECT_LT(letters.size(), 8u);
    EXPECT_LE(letters.back().corners[2].place.x, 60.5f);
    wide->SetText("一二三");
    EXPECT_EQ(wide->Letters().size(), 3u);

    auto* tall = panel->Find("tall")->Get<Label>();
    std::set<float> lines;
    for (const auto& letter : tall->Letters()) lines.insert(letter.baseline);
    EXPECT_EQ(lines.size(), 2u);

    tall->SetText("一二三四五六七");
    EXPECT_LT(tall->Letters()[4].baseline, tall->Letters()[0].baseline) << "the last letter was left alone in its line";
}

TEST(Labels, GiveNoRoomToTheSpaceAtALinesEnd)
{
    TestGame game;
    Templates::Read("panel Words\n  txt words 0 0 100 300 wrap=true text=same\n", "test");
    auto* words = game.Show("Words")->Find("words")->Get<Label>();
    words->node->area->SetSize({words->PreferredSize().x, 300});
    const float left = words->Letters()[0].corners[0].place.x;
    words->SetText("same same");
    const auto& letters = words->Letters();
    EXPECT_EQ(letters[0].corners[0].place.x, left);
    EXPECT_EQ(letters[5].corners[0].place.x, left);

    words->node->area->SetSize({100, 300});
    words->SetText("same…");
    words->node->area->SetSize(words->PreferredSize() + engine::Vec2(1, 0));
    words->SetText("same same");
    EXPECT_EQ(words->Letters().size(), 5u) << "there is a gap before the dots";
}

}  // namespace
