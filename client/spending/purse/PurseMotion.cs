using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

/// <summary>Moves the counters for coins and diamonds from the main screen to a screen that opens, and back when it closes.</summary>
/// <remarks>The counters that move belong to that screen. Those of the main screen are hidden until the screen calls <see cref="ShowMainCounters"/>.</remarks>
static class PurseMotion
{
    /// <summary>The counters on the main screen: first the coins, then the diamonds. Empty while the game is loading.</summary>
    static BankCount[] MainCounters => MainScreen.Instance is { } main ? [main.Part<MoneyCount>(), main.Part<CashCount>()] : [];

    /// <summary>Starts the motion to or from a screen. If the main screen's counters are covered, those of the screen fade in or out instead.</summary>
    /// <param name="counters">The counters of the screen, in the same order as <see cref="MainCounters"/>.</param>
    public static void Play(UIScreen screen, BankCount[] counters, bool isOpening, float seconds)
    {
        ShowMainCounters(false);
        // The counters slide to and from their final positions.
        screen.Rect.LayoutNow();
        bool slides = ScreenController.Instance.HasCountersBehind(screen);
        foreach (var (counter, main) in counters.Zip(MainCounters))
        {
            // The last closing animation may have left the counter in front of the one on the main screen, or invisible.
            counter.Rect.Shift = default;
            if (slides)
                Slide(counter, main.Rect, screen.Rect, isOpening, seconds);
            else
                Fade(counter, isOpening, seconds);
        }
    }

    /// <summary>Shows the main screen's counters, or hides them while another screen shows its own.</summary>
    public static void ShowMainCounters(bool isVisible) => Array.ForEach(MainCounters, counter => counter.IsReplaced = !isVisible);

    static void Slide(BankCount counter, UIRect main, UIRect screen, bool isOpening, float seconds)
    {
        counter.FadeTo(1, seconds: 0);
        if (!screen.FromScreen(main.ScreenAt(.5f, .5f), out var mainPosition))
            return;
        var offset = mainPosition - counter.Rect.In(screen).Center;
        var (from, to) = isOpening ? (offset, Vector2.Zero) : (Vector2.Zero, offset);
        counter.Animate(0, 1, seconds, progress => counter.Rect.Shift = Vector2.Lerp(from, to, progress), Ease.OutCubic).InRealTime();
    }

    static void Fade(BankCount counter, bool isOpening, float seconds)
    {
        counter.FadeTo(isOpening ? 0 : 1, seconds: 0);
        counter.FadeTo(isOpening ? 1 : 0, seconds);
    }
}
