namespace Corvane.Gui;

/// <summary>Sets the preferred size of its object to the actual size of another one.</summary>
public sealed class ProtoGuiInheritSize : UIComponent, ILateUpdate
{
    public required UIRect target { get; init; }
    public bool inheritWidth { get; init; }
    public bool inheritHeight { get; init; }

    public void LateUpdate()
    {
        if (inheritWidth)
            Rect.PreferredWidth = target.Width;
        if (inheritHeight)
            Rect.PreferredHeight = target.Height;
    }
}
