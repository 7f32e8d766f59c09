namespace Corvane.World;

/// <summary>Adds an outline, a tint and repeated flashes to a sprite in the world.</summary>
public sealed class SpriteEffect : Component
{
    static readonly ShaderValueName Tint = "_Color", Blink = "_BlinkColor";

    readonly RenderGroup _group = new();
    Tween? _blinking;

    /// <summary>The colour of the outline.</summary>
    public Color color { get; set; } = Color.White;

    /// <summary>The width of the outline, in pixels.</summary>
    public float outline { get; set; } = 1;

    /// <summary>The tint, by which the colours of the sprite are multiplied.</summary>
    public Color mainColor { get; set; } = Color.White;

    /// <summary>Whether the sprite flashes in the colour <see cref="blink"/>.</summary>
    public bool useBlink { get; set; }

    public Color blink { get; set; } = new(1, .92f, .016f);

    /// <summary>Shows or hides the effect. Must be called after any of the properties has changed.</summary>
    public void UpdateOutline(bool on)
    {
        _blinking?.Kill();
        _group.Enabled = on;
        _group.SetOutline(color, outline);
        _group.Values.Set(Tint, mainColor);
        _group.Values.Set(Blink, Color.Clear);
        if (on && useBlink)
            _blinking = this.Animate(0, .7f, .45f, strength => _group.Values.Set(Blink, blink.Fade(strength)), Ease.InOutSine).Repeat(backAndForth: true);
    }

    protected override void OnEnable()
    {
        // If the object already has another group, it keeps that one and doesn't show the effect.
        if (Object.Get<RenderGroup>() == null)
            Object.Add(_group);
        UpdateOutline(true);
    }

    protected override void OnDisable() => UpdateOutline(false);
}
