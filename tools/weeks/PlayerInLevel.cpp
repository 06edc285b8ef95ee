/*
 * Carries the player from the map's play button through the popup before the level and the board
 * back to the map. PlayLevel hands over to GoOnFromPreLevel, which sets bet and boosters, reads
 * them back into a Try and passes that to PlayTry; FinishTry then ends the level and may call
 * GoOnFromPreLevel for another try, so tries can nest. What the player should gain or lose is read
 * off the screen and booked in _ledger along the way, and it has to be booked before the next
 * ComeToRest, where the Ledger compares. Waiting means running frames up to a limit.
 */
#include "weeks/Player.h"

#include "app/BuildData.h"
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterScreen.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/BetController.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/InGameBoosters.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/hud/InGameBoosterButtonWidget.h"
#include "level_scene/hud/LevelMenu.h"
#include "meta/prelevel/PreLevelBoosterWidget.h"
#include "meta/screens/MetaScreen.h"
#include "ui/popups/Popup.h"

namespace tools {

namespace {

// Boosters used inside a level are looked up first, then the three chosen before it. An id that is
// in neither place makes at() throw std::out_of_range.
RewardTypes TypeOf(int boosterId)
{
    static const std::map<int, RewardTypes> beforeLevel{
        {ItemId::Rocket,    RewardTypes::Rocket   },
        {ItemId::TNT,       RewardTypes::TNT      },
        {ItemId::Discoball, RewardTypes::Discoball}
    };
    const InGameBooster* const booster = FindInGameBooster(boosterId);
    return booster != nullptr ? booster->Reward : beforeLevel.at(boosterId);
}

// Throws with the names of the object and the path, so that a renamed part stops the run with a
// clear message instead of a null pointer.
const Object& PartOf(const Component& above, std::string_view path)
{
    const Transform* const part = above.transform().Find(path);
    return part != nullptr
               ? part->object()
               : throw std::logic_error(fmt::format("{} has no part {}.", above.object().Name(), path));
}

// The part has to exist, else PartOf throws. A part under an inactive parent counts as unseen too.
bool IsSeen(const Component& above, std::string_view part)
{
    return PartOf(above, part).IsActiveInTree();
}

// A hidden label gives 0 whatever its text says. The callers rely on this: a price of 0 means that
// no price is shown.
int ReadNumber(const Component& above, std::string_view label)
{
    return IsSeen(above, label) ? NumberIn(PartOf(above, label).Get<Label>().Text()) : 0;
}

} // namespace

// Gives nullptr outside a level. The template is defined in this file, so only code here can
// instantiate it.
template <class T> T* Player::InLevel()
{
    const auto* const scene = _game.Scene().Find<GameSceneController>();
    return scene != nullptr ? scene->FindInLevel<T>() : nullptr;
}

// False while the scene still loads and again as soon as the level is won, lost or left. Lessons
// and popups can end a level between two steps, so callers ask again before each thing they do on
// the board.
bool Player::IsPlaying()
{
    const auto* const status = InLevel<LevelStatusData>();
    return _game.Scenes().LoadingState() == SceneLoadingState::InGame && status != nullptr &&
           status->State() == LevelState::Playing;
}

// The interface itself is not used as a Component, hence the cast across. On a reference it throws
// std::bad_cast if the screen is no Component.
const Object& Player::LevelScreen()
{
    return dynamic_cast<const Component&>(Get<ILevelScreen>()).object();
}

void Player::PlayLevel()
{
    if (!_finger.TryPress(Get<MetaScreen>().PlayButton().object().Get<Button>()))
        Fail("The play button can't be pressed: " + DescribeScreen());
    _game.RunFrames(60);
    // Has to be asked before the popup is looked for: past the last level its absence is no fault.
    // With 500 levels in the build, index 501 ends the game for this player.
    if (Get<CommonModel>().CurrentLevelIndex() > _game.Get<BuildData>().MaxLevelInBuild) {
        Tell("has played all levels");
        _isOutOfLevels = true;
    } else if (_game.FindPopup("prelevel") == nullptr) {
        Fail("Nothing leads into the level: " + DescribeScreen());
    } else {
        // The result doesn't matter here, as the player comes to rest on the map whether he played
        // or lacked the energy.
        GoOnFromPreLevel();
    }
    ComeToRest();
}

bool Player::GoOnFromPreLevel()
{
    Prepare();
    // Read after Prepare, which changes bet and boosters, and before the press, while the popup
    // that PlanTry searches is still open.
    const Try plan = PlanTry();
    // Asked before the press, because starting the level takes the energy and would falsify the
    // answer.
    const bool canPay = Get<PlayerInventoryModel>().Energy.EnergyCount() >= plan.Energy;
    if (!_finger.Press("prelevel", "panel/content/play"))
        Fail("The level can't be begun: " + DescribeScreen());
    if (!canPay) {
        BuyEnergy();
        return false;
    }
    if (!_game.RunUntilIn(SceneType::Game))
        Fail("The level doesn't come: " + DescribeScreen());
    PlayTry(plan);
    return true;
}

// Bets and boosters, and the lessons about them.
void Player::Prepare()
{
    _game.RunFrames(30);
    // Follows the pointing hand of a lesson. The first four rounds go on without a hand, so one
    // that comes late has 30 + 4 * 40 = 190 frames to appear; from the fifth round on, a missing
    // hand ends the wait.
    for (int i = 0; i < 10 && !IsInLesson(); ++i) {
        const std::optional<Vec2> hand = FindHand();
        if (!hand && i > 3)
            break;
        if (hand)
            _finger.Tap(*hand);
        _game.RunFrames(40);
    }
    // A running lesson decides what can be pressed, so bet and boosters stay as they are.
    if (IsInLesson())
        return;
    // Picks x1, x2 or x3. A ribbon that can't be pressed is no fault, since PlanTry reads the bet
    // that really holds.
    const std::string ribbon = fmt::format("panel/content/choices/bets/x{}", 1 + _random() % 3);
    const Popup& popup = *_game.FindPopup("prelevel");
    _finger.TryPress(PartOf(popup, ribbon).Get<Button>());
    if (Chance(30))
        ChooseBooster();
    _game.RunFrames(20);
}

void Player::ChooseBooster()
{
    const std::vector<PreLevelBoosterWidget*> boosters =
        _game.FindPopup("prelevel")->object().AllBelow<PreLevelBoosterWidget>();
    const PreLevelBoosterWidget& booster = *Pick(boosters);
    // The button is pressed before the price is compared with 0. A booster without a price is
    // therefore still pressed, but nothing is booked for it.
    const int price = ReadNumber(booster, "price/amount");
    const bool canPay = Get<PlayerInventoryModel>().Coin.HaveEnough(price);
    // Else the shop would come.
    if (!canPay || !_finger.TryPress(PartOf(booster, "button").Get<Button>()) || price == 0)
        return;
    Tell("buys a booster for {}", price);
    // Books a purchase only. If the booster counts as owned in PlanTry, PlayTry books its use
    // later, so the two cancel out and only the coins are gone.
    _ledger.Spend(RewardTypes::Coin, price);
    _ledger.Receive({TypeOf(booster.ItemId()), 1});
}

Player::Try Player::PlanTry()
{
    Try plan{.Bet = Get<BetController>().CurrentMultiplier()};
    // Only bet 2 can be free. Otherwise the energy grows with the bet: bet 3 costs three times the
    // amount of one level.
    const bool isFree = plan.Bet == 2 && Get<Freebies>().FreeBet2XPlay();
    plan.Energy = isFree ? 0 : plan.Bet * PlayerInventoryModel::EnergySpendAmountPerLevel;
    for (const auto* const booster :
         _game.FindPopup("prelevel")->object().AllBelow<PreLevelBoosterWidget>()) {
        // BoosterCount takes in every selected booster, because AwaitBoard waits for all of them.
        // OwnedBoosters holds only those that leave the inventory: with an owned rocket and an
        // unlimited TNT the count is 2, but just the rocket is listed.
        plan.BoosterCount += booster->IsSelected() ? 1 : 0;
        if (booster->IsSelected() && !IsSeen(*booster, "free") && !IsSeen(*booster, "unlimited"))
            plan.OwnedBoosters.push_back(TypeOf(booster->ItemId()));
    }
    return plan;
}

void Player::BuyEnergy()
{
    // Written down here rather than read from the popup, so both must change together with what
    // the popup sells.
    constexpr int price = 1900, energy = 200;
    if (Chance(30) && Get<PlayerInventoryModel>().Coin.HaveEnough(price)) {
        Tell("buys energy");
        if (!_finger.Press("out_of_energy", "panel/content/buy"))
            Fail("No energy can be bought: " + DescribeScreen());
        _ledger.Spend(RewardTypes::Coin, price);
        _ledger.Receive({RewardTypes::Energy, energy});
        return;
    }
    Tell("has no energy left");
    // Comes to rest first, so that the Ledger checks before the game is closed for eight hours.
    _game.RunFrames(60);
    ComeToRest();
    Rest(TestGame::End::Quit, std::chrono::hours(8));
}

void Player::PlayTry(const Try& plan)
{
    // Counts tries, so a level that is played twice counts twice.
    ++_levels;
    Tell("plays level {} at bet {} with {} boosters", Get<CommonModel>().CurrentLevelIndex(), plan.Bet,
         plan.OwnedBoosters.size());
    for (int i = 0; i < 600 && !IsPlaying(); ++i)
        _game.RunFrames(1);
    if (!IsPlaying())
        Fail("The level doesn't begin: " + DescribeScreen());
    // Booked only once the level really plays. The boosters follow after AwaitBoard, when they
    // have reached the board.
    _ledger.Spend(RewardTypes::Energy, plan.Energy);
    AwaitBoard(plan.BoosterCount);
    for (const RewardTypes booster : plan.OwnedBoosters)
        _ledger.Spend(booster, 1);
    // A lesson in AwaitBoard may already have won the level, so this asks again.
    if (Chance(15) && IsPlaying())
        UseBooster();

    // The first level is always played to its end. Elsewhere 0 to 81 plays on, 82 to 87 quits, 88
    // to 96 runs out of moves and 97 to 99 kills the game; a 90, for example, runs out of moves.
    const bool isFirst = Get<CommonModel>().CurrentLevelIndex() == 1;
    const auto dice = _random() % 100;
    FinishTry(plan, isFirst || dice < 82 ? Ending::Played
                    : dice < 88          ? Ending::Quit
                    : dice < 97          ? Ending::OutOfMoves
                                         : Ending::Killed);
}

// Waits until the player can move and the boosters that he chose are on the board. F8 plays the lessons.
void Player::AwaitBoard(std::size_t gifts)
{
    // Counts ready frames in a row. A single frame with a popup, a lesson or a busy board sets it
    // back to 0, so a short pause between two animations doesn't pass for calm.
    int ready = 0;
    bool isLearning = false;
    for (int frame = 0; ready < 30 && IsPlaying(); ++frame) {
        _game.RunFrames(1);
        const bool isLesson = Get<GameplayTutorialManager>().IsPlayingTutorial();
        const bool isReady = !isLesson && TopPopup() == nullptr &&
                             InLevel<BoosterManager>()->CanUseBooster() &&
                             Get<LastPlayedLevelData>().PreLevelBoosters.size() >= gifts;
        ready = isReady ? ready + 1 : 0;
        // The exchange lets F8 through in the first lesson frame only; a press in each frame would
        // repeat the key throughout the lesson.
        if (isLesson && !std::exchange(isLearning, true))
            _finger.Press(Key::F8);
        // Answers at most every 30 frames, which gives a popup time to react before it is touched
        // again.
        if (const Popup* const popup = TopPopup(); popup != nullptr && frame % 30 == 0)
            Answer(*popup);
        if (frame > 60 * 60)
            Fail("The player can't begin to play: " + DescribeScreen());
    }
}

void Player::UseBooster()
{
    const std::vector<InGameBoosterButtonWidget*> boosters =
        LevelScreen().AllBelow<InGameBoosterButtonWidget>();
    // The same number picks the button and the id, so the buttons must stand in the order of
    // InGameBoosterIds.
    const auto number = _random() % boosters.size();
    const InGameBoosterButtonWidget& booster = *boosters[number];
    const int id = PlayerInventoryModel::InGameBoosterIds[number];
    const bool isFree = IsSeen(booster, "face/free"), isOwned = IsSeen(booster, "face/count");
    const int price = ReadNumber(booster, "face/price/text");
    if (!isFree && !isOwned && (price == 0 || !Get<PlayerInventoryModel>().Coin.HaveEnough(price)))
        return;
    if (!_finger.TryPress(PartOf(booster, "face").Get<Button>()))
        Fail("No cook can be called: " + DescribeScreen());
    // A bought booster is booked as received and, once used, as spent below. If it isn't used, it
    // stays with the player.
    if (price > 0) {
        _ledger.Spend(RewardTypes::Coin, price);
        _ledger.Receive({TypeOf(id), 1});
    }
    const auto isUsed = [&] { return Get<LastPlayedLevelData>().UsedInGameBoosterCount.contains(id); };
    auto& screen = Get<BoosterScreen>();
    // The first 8 rounds, 160 frames, go on even without the booster screen, which may still be
    // opening. After that a hidden screen ends the loop.
    for (int i = 0; i < 20 && !isUsed() && (i < 8 || screen.IsShown()); ++i) {
        _game.RunFrames(20);
        // Walks from 30% to 70% of the width in nine places, then starts over, so that one place
        // where the booster can't work doesn't block it.
        const Vec2 place(0.3f + 0.05f * static_cast<float>(i % 9), 0.45f);
        if (screen.IsShown())
            _finger.Tap(Screen::Size() * place);
    }
    Tell("{} booster {}, price {}, free {}", isUsed() ? "uses" : "doesn't use", id, price, isFree);
    // A touch beside the board cancels the booster.
    if (screen.IsShown() && !isUsed())
        Fail("A cook neither works nor goes: " + DescribeScreen());
    if (!isUsed())
        return;
    if (!isFree)
        _ledger.Spend(TypeOf(id), 1);
    // The level must be calm again before it is ended. No boosters are awaited this time, hence 0.
    AwaitBoard(0);
}

void Player::FinishTry(const Try& plan, Ending ending)
{
    // A lesson may have won it.
    if (ending == Ending::Killed && IsPlaying()) {
        Interrupt();
        return;
    }
    if (ending == Ending::Quit && IsPlaying())
        Quit();
    else if (ending == Ending::OutOfMoves && IsPlaying())
        SpendAllMoves();

    // Counts steps of 15 frames in a row without a popup.
    int idle = 0;
    for (int step = 0; _game.Scenes().LoadingState() != SceneLoadingState::InMeta; ++step) {
        _game.RunFrames(15);
        const Popup* const popup = TopPopup();
        idle = popup == nullptr ? idle + 1 : 0;
        if (step > 4 * 600)
            Fail("The level doesn't end: " + DescribeScreen());
        if (popup == nullptr) {
            // A try that should be played gets F8 at each step. The others get it only after 41
            // quiet steps, 615 frames, so that a level which goes on after a bought offer still
            // ends.
            if (IsPlaying() && (ending == Ending::Played || idle > 40))
                _finger.Press(Key::F8);
        } else if (popup->Id() == "level_win_rewards") {
            TakeWin(plan);
            return;
        } else if (popup->Id() == "prelevel" && Chance(50)) {
            // The nested call plays and finishes the new try with a plan of its own, so nothing of
            // this one is left to do. In the other half of the cases the popup falls through to
            // Answer.
            Tell("tries again");
            GoOnFromPreLevel();
            return;
        } else if (popup->Id() != "level_win_logo") {
            Answer(*popup);
        }
    }
}

void Player::Quit()
{
    Tell("leaves the level");
    const LevelMenu& menu = *LevelScreen().FindBelow<LevelMenu>();
    if (!_finger.TryPress(PartOf(menu, "button").Get<Button>()))
        Fail("The menu can't be opened.");
    _game.RunFrames(30);
    if (!_finger.TryPress(PartOf(menu, "menu/exit").Get<Button>()))
        Fail("The menu has no way out.");
    // Confirms again while the level still runs, at most three times.
    for (int i = 0; i < 3 && IsPlaying(); ++i) {
        if (!_finger.Press("level_quit", "content/buttons/quit"))
            Fail("The level can't be left: " + DescribeScreen());
        _game.RunFrames(30);
    }
}

void Player::SpendAllMoves()
{
    Tell("runs out of moves");
    _game.SpendAllMoves();
}

void Player::AnswerOffer(const Popup& popup)
{
    // A title without a number reads as 0, and then 0 coins are booked.
    const int price = ReadNumber(popup, "sheet/content/buy/title");
    const bool canBuy = Get<PlayerInventoryModel>().Coin.HaveEnough(price);
    const std::string id = popup.Id();
    // An offer without a visible exit has to be taken, whatever coins there are.
    if (!IsSeen(popup, "sheet/exit") || (canBuy && Chance(30))) {
        Tell("goes on for {}", price);
        if (!_finger.Press(id, "sheet/content/buy"))
            Fail("The player can't go on: " + DescribeScreen());
        _ledger.Spend(RewardTypes::Coin, price);
        _game.RunFrames(120);
    } else if (!_finger.Press(id, "sheet/exit")) {
        Fail("The player can't give up: " + DescribeScreen());
    }
}

void Player::TakeWin(const Try& plan)
{
    const Popup& popup = *_game.FindPopup("level_win_rewards");
    // Waits for the hint before reading, as the amounts may still be on their way in until then.
    for (int i = 0; i < 900 && !IsSeen(popup, "content/place/hint"); ++i)
        _game.RunFrames(1);
    const int money = ReadNumber(popup, "content/money/amount");
    const int xp = ReadNumber(popup, "content/others/row/xp/count");
    const int energy = ReadNumber(popup, "content/others/row/energy/count");
    Tell("wins {} money, {} XP, {} energy", money, xp, energy);
    // The XP must equal the bet, 3 at bet x3. A hidden XP row reads as 0 and fails, while missing
    // energy is allowed.
    if (xp != plan.Bet || money == 0)
        Fail("The level pays something else.");
    // Booked before the popup closes, so the rewards are expected even if the game is interrupted
    // right here.
    _ledger.Receive({
        {RewardTypes::Money,  money },
        {RewardTypes::XP,     xp    },
        {RewardTypes::Energy, energy}
    });
    if (Chance(6)) {
        Interrupt();
        return;
    }
    _finger.GoBack();
    for (int i = 0; i < 1800 && _game.Scenes().LoadingState() != SceneLoadingState::InMeta; ++i) {
        _game.RunFrames(1);
        // Looks at every 30th frame, first at i = 29, and closes only this one popup; anything
        // else is left for ComeToRest on the map.
        if (const Popup* const next = i % 30 == 29 ? TopPopup() : nullptr;
            next != nullptr && next->Id() == "new_item_unlocked")
            _finger.GoBack();
    }
    if (_game.Scenes().LoadingState() != SceneLoadingState::InMeta)
        Fail("The map doesn't come: " + DescribeScreen());
}

} // namespace tools
