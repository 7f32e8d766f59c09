using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>A large window before the blurred world, with what the player can spend above it.</summary>
public abstract class StallScreen : UIScreen
{
    /// <summary>Over the blurred world. It comes and goes with it.</summary>
    readonly Image _veil = new() { Color = Palette.Dim.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly StallWindow _window;
    readonly Panel _place;
    readonly InventoryCountWidget[] _purse = [Place(new MoneyCount(), -254), Place(new CashCount(), -32)];

    protected StallScreen(LString title, Color awning)
    {
        _window = new StallWindow("", awning) { Closing = Close, Rect = { Position = new(0, -58) } };
        _window.Board.Localized(title);
        _place = new() { Children = [_window] };
        fade = new() { Color = Color.White.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Children = [fade, _veil, _place, .. _purse];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The paper below the awning.</summary>
    protected Panel Content => _window.Content;

    protected override void Arrange() => _place.Object.Scale = new(FitWidth(1760));

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(() => ReplacePurse(false));
    }

    protected override Task PlayOpenAnim()
    {
        MovePurse(1, 0, .25f);
        _veil.ColorTo(Palette.Dim.Fade(.35f), .2f).InRealTime();
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        MovePurse(0, 1, .14f);
        _veil.ColorTo(Palette.Dim.Fade(0), .14f).InRealTime();
        return base.PlayCloseAnim();
    }

    /// <summary>There is one purse for the eye: it comes from its place on the main screen, and goes back there.</summary>
    /// <param name="from">0 is above the window, 1 on the main screen.</param>
    /// <param name="to">As <paramref name="from"/>.</param>
    /// <param name="seconds">That it takes.</param>
    void MovePurse(float from, float to, float seconds)
    {
        if (MainScreen.Instance is not { } main)
            return;
        ReplacePurse(true);
        Rect.LayoutNow();
        foreach (var (counter, usual) in _purse.Zip(main.Purse))
        {
            counter.Rect.Shift = default;
            if (Rect.FromScreen(usual.Rect.ScreenAt(.5f, .5f), out var place))
            {
                var way = place - counter.Rect.In(Rect).Center;
                counter.Animate(from, to, seconds, share => counter.Rect.Shift = way * share, Ease.OutCubic).InRealTime();
            }
        }
    }

    static void ReplacePurse(bool value)
    {
        foreach (var counter in MainScreen.Instance?.Purse ?? [])
            counter.IsReplaced = value;
    }

    static T Place<T>(T counter, float x) where T : UIComponent
    {
        counter.Rect.Anchor = Anchor.TopRight;
        counter.Rect.Position = new(x, -12);
        return counter;
    }
}
