using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Gui.Spending;

/// <summary>If it offers one thing, it answers whether the player takes it.</summary>
/// <inheritdoc cref="PurseScreen{T}"/>
public abstract class PurseScreen(Vector2 purse, bool isVeiled = true) : PurseScreen<bool>(purse, isVeiled);

/// <summary>Lies before the blurred world and shows at the top what the player can spend.</summary>
public abstract class PurseScreen<T> : UIScreen<T>
{
    /// <summary>From the purse's end to where a further counter beside it ends.</summary>
    protected const float PurseWidth = 568;

    /// <summary>The diamond leans out between the counters.</summary>
    const float Gap = 32;

    /// <param name="purse">Where the counters end, from the upper right corner.</param>
    /// <param name="isVeiled">The world behind it is darkened.</param>
    protected PurseScreen(Vector2 purse, bool isVeiled = true)
    {
        var cash = Place(new CashCount(), purse);
        Purse = [Place(new MoneyCount(), purse - new Vector2(cash.Rect.Size.X + Gap, 0)), cash];
        fade = BlurredWorld();
        Children = isVeiled ? [fade, new ScreenVeil(), Body, .. Purse] : [fade, Body, .. Purse];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>All of the screen but the purse, which lies over it.</summary>
    protected Panel Body { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>Coins and diamonds.</summary>
    protected BankCount[] Purse { get; }

    /// <summary>The same on the main screen; none while the game loads.</summary>
    static BankCount[] UsualPurse => MainScreen.Instance is { } main ? [main.Part<MoneyCount>(), main.Part<CashCount>()] : [];

    /// <summary>Closes the screen. The purse leaves room for it in the corner.</summary>
    protected RoundButton CornerCross()
    {
        var cross = RoundButton.Close(Close);
        cross.Rect.Anchor = Anchor.TopRight;
        cross.Rect.Position = new(-22, -26);
        return cross;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(() => ReplacePurse(false));
    }

    protected override Task PlayOpenAnim()
    {
        MovePurse(1, 0, .25f);
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        MovePurse(0, 1, .14f);
        return base.PlayCloseAnim();
    }

    /// <summary>There is one purse for the eye: it comes from its place on the main screen, and goes back there. Where that isn't seen, it fades.</summary>
    /// <param name="from">0 is its place here, 1 on the main screen.</param>
    /// <param name="to">As <paramref name="from"/>.</param>
    /// <param name="seconds">That it takes.</param>
    void MovePurse(float from, float to, float seconds)
    {
        ReplacePurse(true);
        Rect.LayoutNow();
        bool isUsualSeen = ScreenController.Instance.HasCountersBehind(this);
        foreach (var (counter, usual) in Purse.Zip(UsualPurse))
        {
            counter.Rect.Shift = default;
            counter.FadeTo(isUsualSeen ? 1 : 1 - from, 0);
            if (!isUsualSeen)
                counter.FadeTo(1 - to, seconds);
            else if (Rect.FromScreen(usual.Rect.ScreenAt(.5f, .5f), out var place))
            {
                var way = place - counter.Rect.In(Rect).Center;
                counter.Animate(from, to, seconds, share => counter.Rect.Shift = way * share, Ease.OutCubic).InRealTime();
            }
        }
    }

    static void ReplacePurse(bool value)
    {
        foreach (var counter in UsualPurse)
            counter.IsReplaced = value;
    }

    static BankCount Place(BankCount counter, Vector2 position)
    {
        counter.Rect.Anchor = Anchor.TopRight;
        counter.Rect.Position = position;
        return counter;
    }
}
