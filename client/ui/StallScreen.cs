/*
 * Builds a window with two counters, over a picture of the world and a dimming layer that closes
 * the screen when clicked. ScreenController calls OnOpen, which captures the world and starts the
 * window, and later OnClose.
 */
using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A large window before the blurred world, with what the player can spend above it.</summary>
public abstract class StallScreen : UIScreen
{
    readonly StallWindow _window;
    readonly Panel _place;
    readonly Picture _world = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    protected StallScreen(LString title, Color awning)
    {
        _window = new StallWindow(title.ToString(), awning) { Closing = Close, Rect = { Position = new(0, -58) } };
        Money = Place(new MoneyCount(), -254);
        Cash = Place(new CashCount(), -32);
        _place = new() { Children = [_window] };
        Children =
        [
            _world,
            new Image { Color = Palette.Dim.Fade(.35f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, With = [new Button { Clicked = Close }] },
            _place, Money, Cash,
        ];
    }

    public MoneyCount Money { get; }
    public CashCount Cash { get; }

    /// <summary>The paper below the awning.</summary>
    protected Panel Content => _window.Content;

    /// <summary>
    /// Scales the window but not the counters. At a ScreenWidth of 1600 the scale is (1600 - 24) /
    /// 1760, about 0.9; from 1784 on it is 1.
    /// </summary>
    protected override void Arrange() => _place.Object.Scale = new(FitWidth(1760));

    protected internal override Task OnOpen()
    {
        SoundConfig.defaultPanelOpen.PlayOnce();
        _world.Texture = Own(App.Graphics.Capture(.6f, withUI: false));
        _window.Open();
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        SoundConfig.defaultPanelClose.PlayOnce();
        // The controller destroys the screen once this task ends, so without the wait the window
        // would vanish before it has finished closing.
        await _window.Close().Ended;
    }

    static T Place<T>(T counter, float x) where T : UIComponent
    {
        counter.Rect.Anchor = Anchor.TopRight;
        counter.Rect.Position = new(x, -12);
        return counter;
    }
}
