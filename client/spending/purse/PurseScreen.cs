namespace Corvane.Gui.Spending;

/// <summary>A <see cref="PurseScreen{T}"/> whose result tells whether the player accepts what the screen offers.</summary>
/// <inheritdoc cref="PurseScreen{T}"/>
public abstract class PurseScreen(Vector2? purse = null, bool isVeiled = true) : PurseScreen<bool>(purse, isVeiled);

/// <summary>The base class of screens that show the player's coins and diamonds at the top, in front of the blurred world.</summary>
public abstract class PurseScreen<T> : UIScreen<T>
{
    // The row of counters, in UI units: a gap, the coins, a gap, the diamonds. The icon of each counter sticks out into the gap at its left.
    const float OuterGap = 42, Gap = 32;
    protected const float PurseWidth = OuterGap + MoneyCount.Width + Gap + CashCount.Width;

    /// <summary>The distances of the counters from the right and the upper edge of a screen with a close button in its corner, in UI units.</summary>
    protected const float PurseRight = 122, PurseTop = 32;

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

    /// <summary>Creates a close button for the upper right corner, where the counters leave space for it.</summary>
    protected RoundButton CreateCloseButton() => RoundButton.Close(Close).In(Anchor.TopRight, new(0, 26, 22, 0));

    protected override Task PlayOpenAnim()
    {
        PurseMotion.Play(this, Purse, isOpening: true, seconds: .25f);
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        PurseMotion.Play(this, Purse, isOpening: false, seconds: .14f);
        return base.PlayCloseAnim();
    }

    /// <summary>Shows the main screen's counters again, which both animations hide.</summary>
    protected override void OnDisable() => PurseMotion.ShowMainCounters(true);
}
