namespace Corvane.Gui;

/// <summary>An icon with a second component, such as a check mark, which can be shown in front of the icon or instead of it.</summary>
public sealed class ExtraIconView : SimpleIconView
{
    readonly UIComponent _extra;

    public ExtraIconView(UIComponent extra, float size = 84) : base(size)
    {
        _extra = extra;
        Object.AddChild(extra);
        extra.Object.Active = false;
    }

    /// <summary>Shows or hides the second component.</summary>
    /// <param name="toggleImage">Whether the component replaces the icon, so that the icon is hidden while the component is shown.</param>
    public void SetExtraActive(bool active, bool toggleImage)
    {
        _extra.Object.Active = active;
        image.Object.Active = !(active && toggleImage);
    }
}
