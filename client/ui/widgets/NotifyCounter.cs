namespace Corvane.Gui;

/// <summary>A badge with a number, such as the number of new offers. Hidden if the number is 0.</summary>
public sealed class NotifyCounter : UIComponent
{
    readonly Badge _badge;

    public NotifyCounter(Tone? tone = null, float radius = 21)
    {
        _badge = new("", tone, radius);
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
