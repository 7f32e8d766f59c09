namespace Corvane.Gui.Spending;

/// <inheritdoc cref="StallScreen{T}"/>
public abstract class StallScreen(LString title, Color awning) : StallScreen<bool>(title, awning);

/// <summary>The base class of screens with a large window below an awning.</summary>
public abstract class StallScreen<T> : PurseScreen<T>
{
    protected StallScreen(LString title, Color awning) : base(new(-32, -12))
    {
        Window = new StallWindow("", awning) { Closing = Close, Rect = { Position = new(0, -58) } };
        Window.Board.Localized(title);
        Body.Add(new Panel { With = [new WindowFit(1760)], Children = [Window] });
    }

    protected TitleBoard Title => Window.Board;

    protected StallWindow Window { get; }

    /// <summary>The area below the awning, to which derived classes add their contents.</summary>
    protected Panel Content => Window.Content;
}
