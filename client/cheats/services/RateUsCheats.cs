using System.Globalization;
using Corvane;
using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Story;

namespace Cheats.Widgets;

public sealed class RateUsCheats() : BaseCheatWidget("Rate Us window")
{
    public override float Weight => 18;

    protected override void OnDraw(DebugGui gui)
    {
        if (GameSceneRateUsObserver.Get() is not { } observer)
            return;
        var asked = RateUsScreen.StorageData.Data;
        var configs = GlobalConfigs.Instance;
        gui.Text($"Need to show: {observer.NeedToShow}");
        DrawValue(gui, $"Show index: {asked.showIndex}", asked.showIndex > 0 ? "Clear show index" : "", () => asked.showIndex = 0);
        DrawValue(gui, $"Last show: {observer.LastShowTimeDelta}", "Clear last show time", asked.ClearLastShowTime);
        DrawValue(gui, $"Is rate us: {asked.isRateUs}", asked.isRateUs ? "Clear is rate us" : "", () => asked.isRateUs = false);
        gui.Text($"""
            Min level for rate us: {configs.RateUsMinLevel}
            Current level: {Inventory.InstanceReadonly.level}
            Show rate us amount for autorate: {configs.NoRateUsMaxCount - asked.showIndex + 1}
            Current show rate us amount: {asked.showIndex}
            Rate us time passed: {observer.RateUsTimePassed} ({GetTimeLeft(configs.RateUsPeriod)})
            No rate us time passed: {observer.NoRateUsTimePassed} ({GetTimeLeft(configs.NoRateUsPeriod)})
            Is active tutorial: {TutorialSystem.active}
            Is active scenario: {Scenario.Active.Count > 0}
            """);
        if (!gui.Button("Show RateUs"))
            return;
        ScreenController.Screen<RateUsScreen>().Show().Forget();
        UpdateLastUsedWidget();

        string GetTimeLeft(Duration period) => (period - observer.LastShowTimeDelta).ToTimeSpan.ToString("g", CultureInfo.InvariantCulture);
    }

    /// <summary>Draws a value with a button that resets it.</summary>
    /// <param name="gui">Draws the panel.</param>
    /// <param name="value">The name and the current value.</param>
    /// <param name="button">The text of the button. An empty text hides it.</param>
    /// <param name="clear">Resets the value.</param>
    void DrawValue(DebugGui gui, string value, string button, Action clear)
    {
        using var row = gui.Row();
        gui.Text(value);
        if (button == "" || !gui.Button(button))
            return;
        clear();
        UpdateLastUsedWidget();
    }
}
