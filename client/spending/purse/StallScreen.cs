namespace Corvane.Gui.Spending;

/// <summary>The base class of screens with a large window below an awning. The player's coins and diamonds are visible above the window.</summary>
/// <typeparam name="T">The type of the screen's result, for example what the player has bought.</typeparam>
public abstract class StallScreen<T> : PurseScreen<T>
{
    protected StallScreen(LString title, Color awning) : base(purse: new(-32, -12))
    {
        Window = new StallWindow("", awning) { Closing = Close };
        Window.Board.Localized(title);
        // With its awning and close button, the window needs 1760 units. It is below the centre, because the coins and diamonds are above it.
        Body.Add(new Panel { With = [new WindowFit(1760)], Children = [Window.On(Anchor.Center, y: -58)] });
    }

    protected TitleBoard Title => Window.Board;

    protected StallWindow Window { get; }

    /// <summary>The area below the awning, to which derived classes add their contents.</summary>
    protected Panel Content => Window.Content;
}

/// <summary>A <see cref="StallScreen{T}"/> that needs no result, or only tells whether the player accepts what it offers.</summary>
public abstract class StallScreen(LString title, Color awning) : StallScreen<bool>(title, awning);
