using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>How many things there are to see to. Without any it isn't there.</summary>
public sealed class NotifyCounter : UIComponent
{
    readonly Badge _badge = new("");

    public NotifyCounter()
    {
        Rect.Size = default;
        Children = [_badge];
        SetCounter(0);
    }

    public int Count { get; private set; }

    public void SetCounter(int value)
    {
        Count = value;
        Object.Active = value > 0;
        _badge.Text = $"{value}";
    }
}
