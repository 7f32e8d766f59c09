namespace Corvane.Gui;

/// <summary>Asks for as much room as something else has.</summary>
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
