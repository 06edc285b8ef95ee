/*
 * Plays what the map offers between levels: building a tile, buying in the shop, touching some
 * button, rolling dice and laying jigsaw pieces. The TryTo methods first ask the game's own state
 * whether there is something to do and return false, with nothing touched, if not. Otherwise they
 * work through the screen by touches and ask the state again after each step. Every outing ends in
 * ComeToRest or Interrupt. Only GoShopping books in _ledger here, and it must do so before either
 * of them.
 */
#include "weeks/Player.h"

#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/IAPManager.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "liveops/LiveopsButtons.h"
#include "liveops/LiveopsManager.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "liveops/jigsaw/IconicTastesDraggablePiece.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/screens/MetaScreen.h"
#include "ui/popups/Popup.h"

#include <algorithm>

namespace tools {

bool Player::TryToBuild()
{
    // Keeps copies of the tile data rather than the views, since views can be replaced while the
    // map moves and changes.
    std::vector<TileData> tiles;
    for (const TileView* const view : Get<MapTileViewManager>().TileViews())
        if (const auto* const price = dynamic_cast<const LockedTileView*>(view);
            price != nullptr && price->CanUnlock())
            tiles.push_back(price->Data());
    if (tiles.empty())
        return false;
    const TileData tile = Pick(tiles);
    Tell("builds {} for {}", tile.Id, tile.Cost);

    // Asks the map's data, not the view, so the tile counts as built only when the game has
    // unlocked it.
    const auto isBuilt = [&] { return Get<MapData>().IsUnlocked(tile.tileIndex); };
    const Vec2 screen = Screen::Size(), middle = screen / 2.0f;
    for (int i = 0; i < 20 && !isBuilt(); ++i) {
        // Looked up anew in each round. Once the tile is unlocked, its view is no LockedTileView
        // any more and the cast gives nullptr.
        const auto* const price =
            dynamic_cast<const LockedTileView*>(Get<MapTileViewManager>().GetTileView(tile.tileIndex));
        if (price == nullptr)
            break;
        const Vec2 place = Get<MapCameraController>().camera().ToScreen(price->PointingPlace());
        // Whatever the canvas has at this place would catch the touch. So the price is tapped only
        // where it lies free and on the screen; else the map is dragged to bring it towards the
        // middle, by at most 30% of the screen per round. On a screen 1000 wide, a price at x =
        // 1400 asks for -900 and gets -300, so it takes several rounds.
        std::vector<Canvas::Hit> hits;
        Canvas::FindHits(place, hits);
        if (hits.empty() && Rect{Vec2(0), screen}.Contains(place))
            _finger.Tap(place);
        else
            _finger.Drag(middle, middle + glm::clamp(middle - place, -screen * 0.3f, screen * 0.3f));
        _game.RunFrames(30);
    }
    if (!isBuilt())
        Fail(fmt::format("{} can't be built.", tile.Id));
    // No missing tile means that this one finished the city.
    if (Get<MapData>().GetMissingTileCount() == 0)
        _cityEnds.push_back(Get<CommonModel>().CurrentLevelIndex());
    if (Chance(10))
        Interrupt();
    else
        ComeToRest();
    return true;
}

void Player::GoShopping()
{
    Tell("goes shopping");
    const Transform& coins = *Get<MetaScreen>().transform().Find("safeArea/counters/coins");
    if (!_finger.TryPress(coins.object().Get<Button>()))
        Fail("The shop can't be opened.");
    _game.RunFrames(60);
    // Takes only buttons that a finger can reach now; offers outside the visible part of the shop
    // don't count.
    std::vector<const Button*> offers;
    if (const Popup* const shop = _game.FindPopup("shop"))
        for (const Button* const button : shop->object().AllBelow<Button>())
            if (button->object().Name() == "buy" && Finger::FindPlace(*button))
                offers.push_back(button);
    if (offers.empty())
        Fail("The shop sells nothing.");
    const Button& offer = *Pick(offers);
    // The object around the button bears the SKU as its name. The ledger entry below depends on
    // that, as it finds the product by this name.
    const std::string sku = offer.object().Parent()->Name();
    _finger.TryPress(offer);

    // First the three ways of paying, then those in which nothing is sold.
    const int outcome = Chance(50) ? 0 : static_cast<int>(_random() % 11);
    // Each press moves the store on by one outcome, so outcome 4 takes four presses. Outcome 0
    // comes up in 1/2 + 1/22 of all cases, about 55%, and each of the other ten in 1/22.
    for (int i = 0; i < outcome; ++i)
        if (!_finger.Press("practice_store", "content/outcome"))
            Fail("The player can't pay.");
    Tell("buys {}, outcome {}", sku, outcome);
    if (!_finger.Press("practice_store", "content/pay"))
        Fail("The player can't pay.");
    // Outcomes 0 to 2 pay, so the goods are booked at once, even if they arrive later.
    if (outcome < 3)
        for (const ShopProductWrapper& product : Get<IAPManager>().ShopProducts())
            if (product.ProductData.SkuId == sku)
                _ledger.Receive(product.ProductData.ToRewardList());
    // Interrupts while the payment may still be running. The goods are already booked, so they
    // must turn up after the restart.
    if (Chance(20)) {
        Interrupt();
        return;
    }
    // Some payments take a while.
    _game.RunFrames(outcome == 1 ? 17 * 60 : 90);
    // The Ledger checks here, so the wait above has to be long enough for the goods: 1020 frames
    // for outcome 1, 90 for the rest.
    ComeToRest();
}

// Touches something and closes what it opens.
void Player::LookAround()
{
    const Transform& screen = Get<MetaScreen>().transform();
    std::vector<const Button*> buttons;
    // Leaves out the play button, which would lead into a level and past the bookkeeping of
    // PlayLevel.
    for (const Button* const button : screen.object().AllBelow<Button>())
        if (&button->transform() != &Get<MetaScreen>().PlayButton() && Finger::FindPlace(*button))
            buttons.push_back(button);
    if (buttons.empty())
        Fail("There is nothing to touch.");
    const Button& button = *Pick(buttons);
    // Told before the touch, so that the story names the button if something fails after it.
    Tell("looks at {}/{}", button.object().Parent()->Name(), button.object().Name());
    _finger.TryPress(button);
    _game.RunFrames(90);
    ComeToRest();
}

bool Player::TryToRoll()
{
    const auto& dice =
        dynamic_cast<DiceAndCookTileLiveopsController&>(*Get<LiveopsManager>().Find("dice_and_cook"));
    // Asked again before each roll, as the event may end or the dice run out. The record is read
    // only while the event is started.
    const auto canRoll = [&] {
        return dice.State() == LiveopsState::Started && HasEnoughDices(*dice.Record());
    };
    const MetaLiveopsButtonWidget* const widget = Get<LiveopsButtons>().Of(dice);
    if (!canRoll() || widget == nullptr)
        return false;
    Tell("rolls dice, of which there are {}", dice.Record()->DiceCount);
    if (!_finger.TryPress(*widget->object().FindBelow<Button>()))
        Fail("The dice board can't be opened.");
    for (int rolls = 0; canRoll() && rolls < 6; ++rolls) {
        if (Chance(30) && !_finger.Press("dice_and_cook", "controls/bet"))
            Fail("The bet of the dice can't be changed: " + DescribeScreen());
        // A changed bet can change whether the dice suffice, so this asks once more before
        // rolling.
        if (canRoll() && !_finger.Press("dice_and_cook", "controls/roll"))
            Fail("The dice can't be rolled: " + DescribeScreen());
        if (Chance(3)) {
            Interrupt();
            return true;
        }
        // Stage rewards have to be claimed.
        const Popup* const board = _game.FindPopup("dice_and_cook");
        // A roll is over when the board is gone or its roll button can be touched again. The board
        // is looked up first, so the old pointer isn't followed after it has closed.
        const auto isOver = [&] {
            return _game.FindPopup("dice_and_cook") == nullptr ||
                   Finger::FindPlace(board->transform().Find("controls/roll")->object().Get<Button>());
        };
        // Waits up to 1800 frames and closes whatever lies above the board, since it would cover
        // the roll button.
        for (int i = 0; i < 120 && !isOver(); ++i) {
            _game.RunFrames(15);
            if (TopPopup() != board && TopPopup() != nullptr)
                _finger.GoBack();
        }
    }
    ComeToRest();
    return true;
}

// Takes pieces out of the basket, lays them where they belong and claims what that brings.
bool Player::TryToPuzzle()
{
    const auto& jigsaws = Get<IconicTastesTileLiveopsController>();
    const MetaLiveopsButtonWidget* const widget = Get<LiveopsButtons>().Of(jigsaws);
    // The state comes first, because the record is read only for a started event.
    if (jigsaws.State() != LiveopsState::Started || jigsaws.Record()->BagCount == 0 || widget == nullptr)
        return false;
    Tell("puzzles, with {} pieces", jigsaws.Record()->BagCount);
    if (!_finger.TryPress(*widget->object().FindBelow<Button>()))
        Fail("The jigsaw can't be opened.");
    // Gives the board up to 600 frames to appear.
    for (int i = 0; i < 20 && _game.FindPopup("iconic_tastes") == nullptr; ++i) {
        _game.RunFrames(30);
        // The event introduces itself at first.
        if (const Popup* const starter = _game.FindPopup("iconic_tastes_starter"))
            _finger.TryPress(starter->transform().Find("play")->object().Get<Button>());
    }
    for (int i = 0; i < 12 && jigsaws.State() == LiveopsState::Started; ++i) {
        _game.RunFrames(60);
        const Popup* const board = _game.FindPopup("iconic_tastes");
        if (board == nullptr)
            break;
        // Does one thing per round: closes what covers the board, else lays a piece, else claims.
        // Pieces wait as long as an earned reward is unclaimed.
        if (TopPopup() != board)
            _finger.GoBack();
        else if (jigsaws.Record()->BagCount > 0 &&
                 GetEarnedButUnclaimedRewardCount(*jigsaws.Record(), *jigsaws.CurrentPuzzle()) == 0)
            LayPiece(*board, jigsaws);
        else
            for (const Button* const button :
                 board->transform().Find("rewards/steps")->object().AllBelow<Button>())
                // The other buttons only show what a step brings. The last reward brings the next jigsaw,
                // with steps of its own.
                if (button->object().Name() == "claim" && _finger.TryPress(*button)) {
                    // Leaves the loop after one claim, since the list of buttons was gathered
                    // before it and may no longer fit. The next round gathers them anew.
                    _game.RunFrames(60);
                    break;
                }
    }
    ComeToRest();
    return true;
}

void Player::LayPiece(const Popup& popup, const IconicTastesTileLiveopsController& jigsaws)
{
    const Transform& pieces = *popup.transform().Find("wall/puzzle/pieces");
    // Copied before the touch, so that the piece which comes out of the bag can be told from those
    // already placed.
    const std::vector<int> before = jigsaws.Record()->Placements;
    // Drives the finger by hand rather than through _finger, because the target is known only once
    // the piece is out. The finger stays down until the release below.
    InputQueue::Press(1, Vec2(popup.transform().Find("bag")->Position()));
    _game.RunFrames(2);
    for (const auto* const piece : pieces.object().AllBelow<IconicTastesDraggablePiece>())
        if (std::ranges::count(before, piece->PieceIndex()) == 0) {
            // The grid takes the piece's width as the side of a cell. The centre for the piece's
            // index lies in the coordinates of the pieces' parent and has to be turned into world
            // coordinates for the touch.
            const IconicTastesGrid grid{.Width = jigsaws.CurrentPuzzle()->Width,
                                        .Height = jigsaws.CurrentPuzzle()->Height,
                                        .Side = piece->Rectangle().Size().x};
            InputQueue::Move(1, Vec2(pieces.ToWorld(Vec3(grid.CenterOf(piece->PieceIndex()), 0))));
            break;
        }
    // Lets the game see the piece at its target before the finger lifts. The release also comes
    // when no new piece was found, so no finger stays down.
    _game.RunFrames(2);
    InputQueue::Release(1);
    _game.RunFrames(2);
}

} // namespace tools
