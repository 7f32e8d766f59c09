namespace Corvane.Gui;

/// <summary>An icon that another component can cover or replace.</summary>
public sealed class ExtraIconView : SimpleIconView
{
    readonly UIComponent _extra;

    public ExtraIconView(UIComponent extra, float size = 84) : base(size)
    {
        _extra = extra;
        Object.AddChild(extra);
        SetExtraActive(false, false);
    }

    /// <summary>Shows or hides the other component.</summary>
    /// <param name="active">Whether the other component is visible.</param>
    /// <param name="toggleImage">Whether the icon is hidden while the other component is visible.</param>
    public void SetExtraActive(bool active, bool toggleImage)
    {
        _extra.Object.Active = active;
        image.Object.Active = !(active && toggleImage);
    }
}
