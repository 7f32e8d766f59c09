/*
 * Hangs a StallWindow in a panel on the screen's body, passes its closing on to Close, and gives
 * subclasses Content to fill.
 */
using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>A large window with an awning.</summary>
public abstract class StallScreen : PurseScreen
{
    readonly StallWindow _window;
    readonly Panel _place;

    protected StallScreen(LString title, Color awning) : base(new(-254, -12), new(-32, -12))
    {
        _window = new StallWindow("", awning) { Closing = Close, Rect = { Position = new(0, -58) } };
        _window.Board.Localized(title);
        _place = new() { Children = [_window] };
        Body.Object.AddChild(_place);
    }

    protected TitleBoard Title => _window.Board;

    /// <summary>The paper below the awning.</summary>
    protected Panel Content => _window.Content;

    /// <summary>
    /// Scales the panel instead of the window, so that the window's offset of -58 shrinks with it.
    /// </summary>
    protected override void Arrange() => _place.Object.Scale = new(FitWidth(1760));
}
