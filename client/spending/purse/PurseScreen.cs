using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

/// <summary>A <see cref="PurseScreen{T}"/> whose result tells whether the player accepts what the screen offers.</summary>
/// <inheritdoc cref="PurseScreen{T}"/>
public abstract class PurseScreen(Vector2? purse = null, bool isVeiled = true) : PurseScreen<bool>(purse, isVeiled);

/// <summary>The base class of screens that show the player's coins and diamonds at the top, in front of the blurred world.</summary>
/// <remarks>Its counters replace those of the main screen. They slide from there when the screen opens, and back when it closes.</remarks>
public abstract class PurseScreen<T> : UIScreen<T>
{
    /// <summary>The space that the counters need, with the gap to a further counter at their left, in UI units.</summary>
    protected const float PurseWidth = OuterGap + MoneyCount.Width + Gap + CashCount.Width;

    /// <summary>The distances of the counters from the right and the upper edge of a screen with a close button in its corner, in UI units.</summary>
    protected const float PurseRight = 122, PurseTop = 32;

    /// <summary>The gaps at the left of the diamonds and of the coins, in UI units. The icon of each counter sticks out into its gap.</summary>
    const float Gap = 32, OuterGap = 42;

    /// <param name="purse">The position of the counters' right end, relative to the upper right corner. By default, it is beside the close button.</param>
    /// <param name="isVeiled">Whether the background is darkened. Screens that show the river instead of the blurred world leave it bright.</param>
    protected PurseScreen(Vector2? purse = null, bool isVeiled = true)
    {
        var counters = new Row { Gap = Gap, Children = [.. Purse], Rect = { Anchor = Anchor.TopRight, Position = purse ?? new(-PurseRight, -PurseTop) } };
        fade = BlurredWorld();
        Children = isVeiled ? [fade, new ScreenVeil(), Body, counters] : [fade, Body, counters];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The parent of everything on the screen except the counters, which are in front of it.</summary>
    protected Panel Body { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    protected BankCount[] Purse { get; } = [new MoneyCount(), new CashCount()];

    /// <summary>The counters for coins and diamonds on the main screen. Empty while the game is loading.</summary>
    static BankCount[] UsualPurse => MainScreen.Instance is { } main ? [main.Part<MoneyCount>(), main.Part<CashCount>()] : [];

    /// <summary>Creates a close button for the upper right corner, where the counters leave space for it.</summary>
    protected RoundButton CreateCloseButton() => RoundButton.Close(Close).In(Anchor.TopRight, new(0, 26, 22, 0));

    protected override Task PlayOpenAnim()
    {
        MovePurse(isOpening: true, seconds: .25f);
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        MovePurse(isOpening: false, seconds: .14f);
        return base.PlayCloseAnim();
    }

    /// <summary>Shows the main screen's counters again. <see cref="MovePurse"/> hides them.</summary>
    protected override void OnDisable() => ShowUsualPurse(true);

    /// <summary>Moves the counters from the main screen to this screen or back. If the main screen is hidden, they fade in or out instead.</summary>
    /// <param name="seconds">The duration. The screen's window takes about as long to open or close.</param>
    void MovePurse(bool isOpening, float seconds)
    {
        ShowUsualPurse(false);
        Rect.LayoutNow();
        bool isUsualSeen = ScreenController.Instance.HasCountersBehind(this);
        foreach (var (counter, usual) in Purse.Zip(UsualPurse))
        {
            // The last closing animation may have left the counter at the position of the usual one, or invisible.
            counter.Rect.Shift = default;
            bool fadesIn = isOpening && !isUsualSeen;
            counter.FadeTo(fadesIn ? 0 : 1, seconds: 0);
            if (isUsualSeen)
                Slide(counter, usual, isOpening, seconds);
            else
                counter.FadeTo(fadesIn ? 1 : 0, seconds);
        }
    }

    /// <summary>Moves a counter to its own position from that of the usual counter, or back.</summary>
    void Slide(BankCount counter, BankCount usual, bool isOpening, float seconds)
    {
        if (!Rect.FromScreen(usual.Rect.ScreenAt(.5f, .5f), out var usualPosition))
            return;
        var offset = usualPosition - counter.Rect.In(Rect).Center;
        var (from, to) = isOpening ? (offset, Vector2.Zero) : (Vector2.Zero, offset);
        counter.Animate(0, 1, seconds, progress => counter.Rect.Shift = Vector2.Lerp(from, to, progress), Ease.OutCubic).InRealTime();
    }

    static void ShowUsualPurse(bool isVisible)
    {
        foreach (var counter in UsualPurse)
            counter.IsReplaced = !isVisible;
    }
}
