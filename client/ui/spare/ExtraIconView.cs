namespace Corvane.Gui;

/// <summary>An icon with a second component, which can be shown in front of the icon or instead of it.</summary>
public sealed class ExtraIconView : SimpleIconView
{
    readonly UIComponent _extra;

    public ExtraIconView(UIComponent extra, float size = 84) : base(size)
    {
        _extra = extra;
        Object.AddChild(extra);
        SetExtraActive(false, false);
    }

    /// <summary>Shows or hides the component that was passed to the constructor.</summary>
    public void SetExtraActive(bool active, bool toggleImage)
    {
        _extra.Object.Active = active;
        image.Object.Active = !(active && toggleImage);
    }
}
