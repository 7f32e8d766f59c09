namespace Corvane.Gui;

/// <summary>A picture that something else can lie on or take the place of.</summary>
public sealed class ExtraIconView : SimpleIconView
{
    readonly UIComponent _extra;

    public ExtraIconView(UIComponent extra, float size = 84) : base(size)
    {
        _extra = extra;
        Object.AddChild(extra);
        SetExtraActive(false, false);
    }

    /// <param name="active">The other thing is shown.</param>
    /// <param name="toggleImage">Then the picture isn't.</param>
    public void SetExtraActive(bool active, bool toggleImage)
    {
        _extra.Object.Active = active;
        image.Object.Active = !(active && toggleImage);
    }
}
