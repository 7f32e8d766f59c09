using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>A large window before the blurred world, with what the player can spend above it.</summary>
public abstract class StallScreen : UIScreen
{
    /// <summary>Over the blurred world. It comes and goes with it.</summary>
    readonly Image _veil = new() { Color = Palette.Dim.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly StallWindow _window;
    readonly Panel _place;

    protected StallScreen(LString title, Color awning)
    {
        _window = new StallWindow("", awning) { Closing = Close, Rect = { Position = new(0, -58) } };
        _window.Board.Localized(title);
        _place = new() { Children = [_window] };
        fade = new() { Color = Color.White.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Children = [fade, _veil, _place, Place(new MoneyCount(), -254), Place(new CashCount(), -32)];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The paper below the awning.</summary>
    protected Panel Content => _window.Content;

    protected override void Arrange() => _place.Object.Scale = new(FitWidth(1760));

    protected override Task PlayOpenAnim()
    {
        _veil.ColorTo(Palette.Dim.Fade(.35f), .2f).InRealTime();
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        _veil.ColorTo(Palette.Dim.Fade(0), .14f).InRealTime();
        return base.PlayCloseAnim();
    }

    static T Place<T>(T counter, float x) where T : UIComponent
    {
        counter.Rect.Anchor = Anchor.TopRight;
        counter.Rect.Position = new(x, -12);
        return counter;
    }
}
