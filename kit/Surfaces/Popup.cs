namespace Corvane.Kit;

/// <summary>A small window with a title board on its upper edge. If the player can close it, it has a close button on the corner.</summary>
public sealed class Popup : WoodPanel, IWindow
{
    /// <summary>The space on each side of the title text, in UI units. It is left for the ends of the title board and for the close button.</summary>
    const float TitleMargin = 104;

    readonly WindowMotion _motion = new();
    readonly RoundButton _close;

    /// <param name="height">The height in UI units. Without it, the children of <see cref="WoodPanel.Content"/> form a column, which determines it.</param>
    public Popup(string title, float width, float height = float.NaN) : base(48)
    {
        Board = new TitleBoard(title, 48, 380) { LongestText = width - 2 * TitleMargin };
        _close = RoundButton.Close(() => Closing?.Invoke());
        _close.Object.Active = false;
        Rect.Size = new(width, height);
        With = [_motion];
        Children = [Board.On(Anchor.Top, y: -2), _close.On(Anchor.TopRight, 20, 16)];
        if (!float.IsNaN(height))
            return;
        Board.Rect.IgnoresLayout = _close.Rect.IgnoresLayout = true;
        With = [new Column { Stretches = true, Padding = Content.Rect.Margins }];
        Content.Object.Add(new Column { Stretches = true });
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
}
