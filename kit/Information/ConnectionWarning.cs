namespace Corvane.Kit;

/// <summary>A round sign at the top of the window that warns the player about a poor connection. It is hidden at first.</summary>
public sealed class ConnectionWarning : UIComponent
{
    const float FadeTime = .5f;

    readonly CanvasGroup _group = new() { Alpha = 0, TakesPointers = false };

    public ConnectionWarning()
    {
        this.Sized(80, 80).In(Anchor.Top, new(0, 110, 0, 0));
        With = [new PlateShape(Tone.Honey.Face, 40).Drawn(), _group];
        Children = [new Glyph("wifiWarning", 52).On(Tone.Honey)];
    }

    /// <summary>Whether the sign is visible or fading in. Setting this fades the sign in or out.</summary>
    public bool IsVisible
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _group.FadeTo(value ? 1 : 0, FadeTime).InRealTime();
        }
    }
}
