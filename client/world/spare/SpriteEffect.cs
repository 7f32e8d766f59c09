namespace Corvane.World;

/// <summary>Adds an outline, a tint and repeated flashes to a sprite in the world.</summary>
public sealed class SpriteEffect : Component
{
    static readonly ShaderValueName Tint = "_Color", Blink = "_BlinkColor";

    readonly RenderGroup _group = new();
    Tween? _blinking;

    public Color color { get; set; } = Color.White;

    public Color blink { get; set; } = new(1, .92f, .016f);

    public Color mainColor { get; set; } = Color.White;

    public float outline { get; set; } = 1;

    public bool useBlink { get; set; }

    /// <summary>Shows or hides the colours and the outline. Must be called after a property has changed.</summary>
    public void UpdateOutline(bool on)
    {
        _blinking?.Kill();
        _group.Enabled = on;
        _group.SetOutline(color, on ? outline : 0);
        _group.Values.Set(Tint, mainColor);
        _group.Values.Set(Blink, Color.Clear);
        if (on && useBlink)
            _blinking = this.Animate(0, .7f, .45f, strength => _group.Values.Set(Blink, blink.Fade(strength)), Ease.InOutSine).Repeat(backAndForth: true);
    }

    protected override void OnEnable()
    {
        if (Object.Get<RenderGroup>() == null)
            Object.Add(_group);
        UpdateOutline(true);
    }

    protected override void OnDisable() => UpdateOutline(false);
}
