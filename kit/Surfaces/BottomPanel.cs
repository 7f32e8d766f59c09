namespace Corvane.Kit;

/// <summary>A panel that slides up from the lower edge of the screen. Usually, the player can still use the world above it.</summary>
public sealed class BottomPanel : WoodPanel, IWindow
{
    Tween? _motion;

    /// <param name="title">The title on the board.</param>
    /// <param name="canClose">Whether there is a close button.</param>
    public BottomPanel(string title = "", bool canClose = true)
    {
        Board = new TitleBoard(title, 38, 230) { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(44, 14) } };
        var close = RoundButton.Close(() => Closing?.Invoke()).On(Anchor.TopRight, 16, 10);
        Rect.Anchor = Anchor.Bottom;
        Rect.Position = new(0, 22);
        Children = [Board, close];
        close.Object.Active = canClose;
        // Parts of the content can extend above the panel, such as a chosen tile or a bubble. They must cover the title and the close button.
        close.Object.SiblingIndex = 0;
        Board.Object.SiblingIndex = 0;
    }

    public TitleBoard Board { get; }

    /// <summary>Called when the player clicks the close button or presses Escape. The panel stays open until the owner calls <see cref="Close"/>.</summary>
    public Action? Closing { get; set; }

    public Tween Open()
    {
        _motion?.Kill();
        return _motion = this.SlideUp();
    }

    /// <summary>Moves the panel out of the screen. The object stays, so it can be opened again.</summary>
    public Tween Close()
    {
        _motion?.Kill();
        return _motion = this.SlideDown();
    }

    /// <summary>Makes the frame fit around the content. Call this whenever the size of the content may have changed.</summary>
    /// <param name="content">A part of <see cref="WoodPanel.Content"/> that is as large as its own children need.</param>
    public void FitTo(UIComponent content)
    {
        // Otherwise, changed content would only get its new size before the next frame.
        content.Rect.LayoutNow();
        var frame = Content.Rect.Margins;
        this.Sized(content.Rect.Width + frame.Width, content.Rect.Height + frame.Height);
    }
}
