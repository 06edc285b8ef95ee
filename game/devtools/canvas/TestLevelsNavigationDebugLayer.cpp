/*
 * Offers two tabs of levels to try: a list of buttons for the test level files, and a slider with
 * a text field for the levels of the game. Both start a level through the scene controller's demo
 * mode. The slider holds the selected number, and the field and the saved setting follow it. The
 * list is built anew from the files whenever the panel is enabled and after each download.
 */
#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "board/data/LevelDownloader.h"
#include "board/level/LastPlayedLevelData.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "level_scene/GameSceneController.h"

#include <charconv>

namespace game {

// Leads to every level of the game and to those that are still being worked on. They are only tried out: the
// player's progress stays as it is.
class TestLevelsNavigationDebugLayer : public RectComponent {
    static constexpr std::string_view LatestTabPrefKey = "level_debug_latest_tab";
    static constexpr std::string_view LatestSelectedProdLevelPrefKey = "level_debug_latest_selection";

    void Awake() override
    {
        // Level 1 is selected until a choice has been saved.
        const int level = _globalPrefs.GetInt(LatestSelectedProdLevelPrefKey, 1);
        _prodSelectLevelSlider.SetRange(1, static_cast<float>(_buildData.MaxLevelInBuild));
        _prodSelectLevelSlider.ShowValue(static_cast<float>(level));
        // Read back from the slider instead of taken from `level`, so that the field shows the
        // number that the play button will use.
        _prodLevelInputField.ShowText(std::to_string(GetSelectedLevel()));

        // The new state of the toggle is ignored. A click on the tab that is already open turns
        // its toggle off, and ShowTab turns it on again, so that one tab is always chosen.
        _testLevelsTab.Changed.Add([this](bool) { ShowTab(0); });
        _prodLevelsTab.Changed.Add([this](bool) { ShowTab(1); });
        _fetchButton.object().SetActive(HasServer());
        _fetchButton.Clicked.Add([this] { Launch(Fetch()); });
        _prodSelectLevelButton.Clicked.Add(
            [this] { Launch(_gameSceneController.PlayInDemoMode(GetSelectedLevel())); });
        _prodSelectLevelSlider.Changed.Add(this, &TestLevelsNavigationDebugLayer::OnLevelSelected);
        _prodLevelInputField.Changed.Add(this, &TestLevelsNavigationDebugLayer::OnLevelWritten);
        ShowTab(_globalPrefs.GetInt(LatestTabPrefKey));
    }

    // Somebody may have saved new test levels.
    void OnEnable() override
    {
        const std::string& level = _lastPlayedLevelData.LevelName;
        _levelLabelText.SetText(level.empty() ? "Please select a level." : level);
        ListTestLevels();
        // Downloads unasked only if the list is empty. The flag prevents a second download when
        // the panel is closed and opened again during the first.
        if (_testLevels.empty() && HasServer() && !_isFetching)
            Launch(Fetch());
    }

    // Tab 0 has the levels that are still being worked on, every other those of the game.
    void ShowTab(int tab)
    {
        const bool isProduction = tab != 0;
        // Saves just 0 or 1, whatever number came in.
        _globalPrefs.SetInt(LatestTabPrefKey, isProduction ? 1 : 0);
        _testLevelsTab.ShowOn(!isProduction);
        _prodLevelsTab.ShowOn(isProduction);
        _prodLevelsContainer.SetActive(isProduction);
        _testLevelsContainer.SetActive(!isProduction);
    }

    bool HasServer() const { return !_buildData.LevelServer.empty(); }

    Task<> Fetch()
    {
        // Set before the wait, so that the button is locked and the flag is up while the download
        // runs.
        ShowFetching(true);
        co_await _levelDownloader.DownloadTestingLevels();
        ShowFetching(false);
        ListTestLevels();
    }
    void ShowFetching(bool isFetching)
    {
        _isFetching = isFetching;
        _fetchButton.SetInteractable(!isFetching);
        _fetchButtonText.SetText(isFetching ? "Fetching Levels..." : "Fetch Levels");
    }

    void ListTestLevels()
    {
        // The old buttons go first; otherwise each listing would add all files once more. Clearing
        // the vector drops the pointers to the destroyed buttons.
        for (Button* const button : _testLevels)
            button->object().Destroy();
        _testLevels.clear();
        for (const std::filesystem::path& file : _levelDownloader.FindTestLevels()) {
            auto& button = _playButton.Make<Button>(object().container(), &_content);
            // The template needs a label below its button, as the result isn't checked. It shows
            // the file's name without the extension.
            button.object().FindBelow<Label>(/*alsoInactive*/ true)->SetText(file.stem().string());
            // `file` is copied, because the loop's variable is gone when the button is clicked.
            button.Clicked.Add([this, file] { Launch(_gameSceneController.PlayInDemoMode(file)); });
            _testLevels.push_back(&button);
        }
    }

    // The cast drops the fraction: 12.9 counts as level 12.
    int GetSelectedLevel() const { return static_cast<int>(_prodSelectLevelSlider.Value()); }
    // The argument isn't used, since the level is read from the slider. That is why OnLevelWritten
    // can pass 0.
    void OnLevelSelected(float)
    {
        const std::string level = std::to_string(GetSelectedLevel());
        // Leaves the field alone while it already says the right number, as it does during most
        // typing.
        if (_prodLevelInputField.Text() != level)
            _prodLevelInputField.ShowText(level);
        _globalPrefs.SetInt(LatestSelectedProdLevelPrefKey, GetSelectedLevel());
    }
    void OnLevelWritten(const std::string& text)
    {
        const char* const end = text.data() + text.size();
        int level = 0;
        // An empty text or one like "12a" is no number. It stays in the field, and the last
        // selection remains.
        if (const auto [rest, error] = std::from_chars(text.data(), end, level);
            error != std::errc() || rest != end)
            return;
        // The slider turns a level that doesn't exist into the nearest one that does.
        _prodSelectLevelSlider.SetValue(static_cast<float>(level));
        // Called directly, so that it happens even if the slider doesn't move. If the last level
        // is 500 and selected, writing 900 leaves the slider at 500, and the field still has to
        // change back.
        OnLevelSelected(0);
    }

    BuildData& _buildData = inject;
    GameSceneController& _gameSceneController = inject;
    GlobalPrefs& _globalPrefs = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelDownloader& _levelDownloader = inject;

    // The level that is being played.
    Label& _levelLabelText = field("level");
    Toggle& _testLevelsTab = field("testLevelsTab");
    Toggle& _prodLevelsTab = field("prodLevelsTab");
    Object& _prodLevelsContainer = field("prodLevels");
    Object& _testLevelsContainer = field("testLevels");
    Button& _fetchButton = field("fetch");
    Label& _fetchButtonText = field("fetchText");
    RectTransform& _content = field("content");
    const Template& _playButton = field("playButton");
    Slider& _prodSelectLevelSlider = field("slider");
    TextInput& _prodLevelInputField = field("input");
    Button& _prodSelectLevelButton = field("play");

    // The buttons of the latest listing. OnEnable takes an empty vector as the sign that no test
    // level is on the device.
    std::vector<Button*> _testLevels;
    bool _isFetching = false;
};

REGISTER_COMPONENT(TestLevelsNavigationDebugLayer);

} // namespace game
