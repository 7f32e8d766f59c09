namespace Corvane.Story;

/// <summary>The light of a lantern: a flame, the glow around it, and a spot of light on the ground.</summary>
[Template("lanternGlow")]
public sealed class LanternGlow : Component, IUpdate
{
    const float Usual = 1.1f;

    static readonly Color Flame = Color.Hex(0xFFE9A8), Shine = Color.Hex(0xFFB648).Fade(.6f), Ground = Color.Hex(0xFFB648).Fade(.4f);

    readonly SceneObject _air;
    readonly SpriteRenderer _shine, _pool;
    readonly float _phase = Random.Shared.NextSingle() * 10;

    public LanternGlow() : this(1) { }

    /// <param name="size">The size of the light, relative to that of a street lantern.</param>
    public LanternGlow(float size)
    {
        _air = new("Air");
        _air.AddChild(CreateSpot(.9f * size, Flame.Fade(.85f)));
        _air.AddChild(_shine = CreateSpot(3.2f * size, Shine));
        _pool = CreateSpot(6.4f * size, Ground);
        (_shine.Material, _pool.Material) = (Glow.Material, Glow.Material);
        Object.AddChild(_air);
        Object.AddChild(_pool);
    }

    /// <summary>Positions the parts of the light, adjusts its strength to the time of day, and makes it flicker.</summary>
    public void Update()
    {
        if (Cameras.Instance?.TerrainCamera.Object is { } eye)
        {
            // The glow is moved towards the camera, so that the ground and roofs don't hide parts of it. Its size on the screen stays the same.
            _air.WorldRotation = eye.WorldRotation;
            _air.WorldPosition = Object.WorldPosition - eye.Forward * 3;
        }
        _pool.Object.WorldPosition = Object.WorldPosition with { Y = .07f };
        _pool.Object.WorldRotation = Rotation.FromDegrees(90, 0, 0);
        // The light is weak by day. It is also weak close to the ground, since it would make the river look white.
        float strength = (.25f + .75f * EveningLight.Darkness) * Math.Clamp(Object.WorldPosition.Y, .35f, 1);
        (_shine.Color, _pool.Color) = (Shine.Fade(strength), Ground.Fade(strength));
        float time = (float)App.Clock.ScaledNow + _phase;
        _air.Scale = new(1 + .03f * MathF.Sin(time * 2.1f) + .02f * MathF.Sin(time * 5.3f));
    }

    protected override void OnEnable() =>
        this.Animate(0, 1, .8f, share => Object.Scale = new(MathF.Max(.01f, share < .6f ? 1.3f * share / .6f : 1.3f - .3f * (share - .6f) / .4f)), Ease.OutQuad)
            .InRealTime();

    /// <summary>Creates a round, soft spot of light as a sprite.</summary>
    internal static SpriteRenderer CreateSpot(float size, Color color)
    {
        var sprite = App.Assets.Get<Sprite>("fx-glow");
        return new() { Sprite = sprite, Color = color, Object = { Scale = new(size * Usual * sprite.PixelsPerUnit / sprite.Pixels.Width) } };
    }
}
