namespace Corvane.Kit;

/// <summary>A small window: a title board half over its top edge and, if it can be closed, a cross on the corner.</summary>
public sealed class Popup : WoodPanel, IWindow
{
    /// <summary>On both sides of the title: the end of its board, and the cross.</summary>
    const float TitleMargin = 104;

    readonly WindowMotion _motion = new();
    readonly RoundButton _close;

    public Popup(string title, float width, float height) : base(48)
    {
        Board = new TitleBoard(title, 48, 380) { Rect = { Anchor = Anchor.Top with { Pivot = new(.5f) }, Position = new(0, 2) }, LongestText = width - 2 * TitleMargin };
        _close = RoundButton.Close(() => Closing?.Invoke());
        _close.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _close.Rect.Position = new(-20, -16);
        _close.Object.Active = false;
        Rect.Size = new(width, height);
        With = [_motion];
        Children = [Board, _close];
    }

    public TitleBoard Board { get; }

    /// <summary>The cross was pressed. Without it there is no cross.</summary>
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
