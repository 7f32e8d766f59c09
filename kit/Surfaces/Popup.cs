namespace Corvane.Kit;

/// <summary>A small window with a title board on its upper edge. It can have a close button on the corner.</summary>
public sealed class Popup : WoodPanel, IWindow
{
    /// <summary>The space on each side of the title text, in UI units. It is left for the ends of the title board and for the close button.</summary>
    const float TitleMargin = 104;

    readonly WindowMotion _motion = new();
    readonly RoundButton _close;

    /// <param name="height">The height in UI units. If null, the children of <see cref="WoodPanel.Content"/> form a column, which determines it.</param>
    public Popup(string title, float width, float? height = null) : base(radius: 48)
    {
        Board = new TitleBoard(title, size: 48, minWidth: 380) { LongestText = width - 2 * TitleMargin };
        _close = RoundButton.Close(() => Closing?.Invoke());
        _close.Object.Active = false;
        Rect.Size = new(width, height ?? float.NaN);
        With = [_motion];
        Children = [Board.On(Anchor.Top, y: -2), _close.On(Anchor.TopRight, 20, 16)];
        if (height == null)
            FitContent();
    }

    public TitleBoard Board { get; }

    /// <summary>Called when the player clicks the close button or presses Escape. If null, the popup has no close button.</summary>
    public Action? Closing
    {
        get;
        set
        {
            field = value;
            _close.Object.Active = value != null;
        }
    }

    public Tween Open() => _motion.Open();

    public Tween Close() => _motion.Close();

    /// <summary>Makes the popup as high as its content.</summary>
    void FitContent()
    {
        // The title and the close button lie on the frame, so they need no space of their own.
        Board.Rect.IgnoresLayout = true;
        _close.Rect.IgnoresLayout = true;
        // The outer column gives the popup the height of its paper, and the inner one gives the paper the height of its children.
        Object.Add(new Column { Stretches = true, Padding = Content.Rect.Margins });
        Content.Object.Add(new Column { Stretches = true });
    }
}
