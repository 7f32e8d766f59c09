namespace Corvane.World;

// The colours and the outline of the view: darker under clouds, for example, or red where the player can't put down an object.
// They are values of _renderers, which is in the main part and contains everything that the view draws.
public partial class EntityView
{
    static readonly ShaderValueName Tint = "_Color", SecondaryTint = "_SecondaryColor", BlinkColor = "_BlinkColor", Saturation = "_Saturation";

    /// <summary>The colours of an entity that can't be put down at its current position, and the outline of one that can.</summary>
    static readonly Color RefusedColor = Color.Hex(0xFF9A8A), RefusedOutline = Color.Hex(0xE2574C), FitsOutline = Color.Hex(0xEFFFC4);

    static readonly Color Highlight = Color.Hex(0xFFF3A0);

    Tween? _blinking;

    /// <summary>The colour by which the colours of the model are multiplied. White changes nothing.</summary>
    public Color mainColor { get; set => SetTint(ref field, value); } = Color.White;

    /// <summary>The colour of a haze in front of the model. The default value, transparent black, means no haze.</summary>
    public Color secondaryColor
    {
        get;
        set
        {
            field = value;
            if (value == default)
                _renderers.Values.Remove(SecondaryTint);
            else
                _renderers.Values.Set(SecondaryTint, value);
        }
    }

    /// <summary>Whether the view is darkened because its district is still locked.</summary>
    public bool lockedInCity { get; set => SetTint(ref field, value); }

    /// <summary>Whether the view is darkened because its part of the farm's land isn't open yet.</summary>
    public bool underVignette { get; set => SetTint(ref field, value); }

    /// <summary>Whether the view is darkened because clouds cover this part of an expedition's map.</summary>
    public bool underCloud { get; set => SetTint(ref field, value); }

    /// <summary>The saturation of the colours, from 0 (grey) to 1.</summary>
    public float saturation
    {
        get;
        set
        {
            field = value;
            _renderers.Values.Set(Saturation, value);
        }
    } = 1;

    /// <summary>Whether the view lights up repeatedly.</summary>
    public bool blink
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _blinking?.Kill();
            _renderers.Values.Set(BlinkColor, Highlight.Fade(0));
            if (value)
                _blinking = this.Animate(0, .45f, .45f, strength => _renderers.Values.Set(BlinkColor, Highlight.Fade(strength)), Ease.InOutSine)
                    .Repeat(backAndForth: true);
        }
    }

    public void Outline(Color color, float thickness) => _renderers.SetOutline(color, thickness);

    public void ClearOutline() => _renderers.SetOutline(default, 0);

    /// <summary>Marks an object that the player is moving: with a light outline if it can be put down at its current position, otherwise in red.</summary>
    /// <remarks>This replaces the <see cref="mainColor"/>. Objects that the player can move have no other one.</remarks>
    public void SetCanPlace(bool fits)
    {
        mainColor = fits ? Color.White : RefusedColor;
        Outline(fits ? FitsOutline : RefusedOutline, 5);
    }

    /// <summary>True makes the view light up repeatedly while the player moves it. False ends it and removes the marks of <see cref="SetCanPlace"/>.</summary>
    public void SetEditing(bool value)
    {
        blink = value;
        if (value)
            return;
        mainColor = Color.White;
        ClearOutline();
    }

    /// <summary>Changes one of the values on which the tint of the model depends.</summary>
    void SetTint<T>(ref T part, T value)
    {
        part = value;
        UpdateMainColor();
    }

    void UpdateMainColor()
    {
        // Each of these states belongs to another kind of entity, so a view never has more than one of them.
        var colors = GlobalContent.instance;
        var shade = lockedInCity ? colors?.lockedCityColor
            : underVignette ? colors?.vignetteColor
            : underCloud ? colors?.expeditionCloudColor
            : null;
        _renderers.Values.Set(Tint, mainColor * (shade ?? Color.White));
    }
}
