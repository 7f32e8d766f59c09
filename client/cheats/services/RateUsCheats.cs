using System.Globalization;
using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Services;
using Corvane.Story;

namespace Cheats.Widgets;

/// <summary>Shows why the player is asked for a review or not, and resets what the game has stored about it.</summary>
/// <remarks>
/// The game may ask after each new level, if "rate us time" has passed since the last question ("last show"). It also stores these values:
/// <list type="bullet">
/// <item>"Show index" counts the questions. If the player postpones the answer, the game asks again at a later start, after "no rate us time".</item>
/// <item>"Is rate us" becomes true when the player answers, or postpones the last question ("autorate"). The game then waits for a new level.</item>
/// </list>
/// </remarks>
public sealed class RateUsCheats() : BaseCheatWidget("Rate Us window", weight: 18)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (GameSceneRateUsObserver.Get() is not { } observer)
            return;
        var asked = RateUsScreen.StorageData.Data;
        var configs = GlobalConfigs.Instance;
        // The questions left until "autorate". NoRateUsMaxCount is the number of repetitions after the first question.
        int questionsLeft = 1 + configs.NoRateUsMaxCount - asked.showIndex;
        gui.Text($"Need to show: {observer.NeedToShow}");
        DrawValue(gui, $"Show index: {asked.showIndex}", "Clear show index", canClear: asked.showIndex > 0, clear: () => asked.showIndex = 0);
        DrawValue(gui, $"Last show: {observer.LastShowTimeDelta}", "Clear last show time", canClear: true, clear: asked.ClearLastShowTime);
        DrawValue(gui, $"Is rate us: {asked.isRateUs}", "Clear is rate us", canClear: asked.isRateUs, clear: () => asked.isRateUs = false);
        gui.Text($"""
            Min level for rate us: {configs.RateUsMinLevel}
            Current level: {Inventory.InstanceReadonly.level}
            Show rate us amount for autorate: {questionsLeft}
            Current show rate us amount: {asked.showIndex}
            Rate us time passed: {observer.RateUsTimePassed} ({GetTimeLeft(configs.RateUsPeriod)})
            No rate us time passed: {observer.NoRateUsTimePassed} ({GetTimeLeft(configs.NoRateUsPeriod)})
            Is active tutorial: {TutorialSystem.active}
            Is active scenario: {Scenario.Active.Count > 0}
            """);
        if (CheatButton(gui, "Show RateUs"))
            ScreenController.Screen<RateUsScreen>().Show().Forget();

        string GetTimeLeft(Duration period) => (period - observer.LastShowTimeDelta).ToTimeSpan.ToString("g", CultureInfo.InvariantCulture);
    }

    void DrawValue(DebugGui gui, string value, string button, bool canClear, Action clear)
    {
        using var row = gui.Row();
        gui.Text(value);
        if (canClear && CheatButton(gui, button))
            clear();
    }
}
