namespace Corvane.Story;

/// <summary>The light of a lantern: a flame with a halo, and a spot of light on the ground below.</summary>
[Template("lanternGlow")]
public sealed class LanternGlow : Component, IUpdate
{
    /// <summary>The diameters of the parts for a street lantern, in world units.</summary>
    const float FlameSize = .99f, HaloSize = 3.52f, GroundLightSize = 7.04f;

    static readonly Color FlameColor = Color.Hex(0xFFE9A8).Fade(.85f);
    static readonly Color HaloColor = Color.Hex(0xFFB648).Fade(.6f), GroundLightColor = Color.Hex(0xFFB648).Fade(.4f);

    /// <summary>The flame and its halo, which face the camera.</summary>
    readonly SceneObject _flame = new("Flame");

    readonly SpriteRenderer _halo, _groundLight;

    /// <summary>The time by which this light flickers earlier than others, in seconds.</summary>
    readonly float _phase = Random.Shared.NextSingle() * 10;

    public LanternGlow() : this(1) { }

    /// <param name="size">The size of the light, relative to that of a street lantern.</param>
    public LanternGlow(float size)
    {
        _halo = CreateSpot(HaloSize * size, HaloColor);
        _halo.Material = Glow.Material;
        _groundLight = CreateSpot(GroundLightSize * size, GroundLightColor);
        _groundLight.Material = Glow.Material;
        _flame.AddChild(CreateSpot(FlameSize * size, FlameColor));
        _flame.AddChild(_halo);
        Object.AddChild(_flame);
        Object.AddChild(_groundLight);
    }

    /// <summary>Positions the parts, because the lantern may be on a moving boat. Makes the light stronger at dusk, and makes the flame flicker.</summary>
    public void Update()
    {
        if (Cameras.Instance?.TerrainCamera.Object is { } camera)
        {
            _flame.WorldRotation = camera.WorldRotation;
            // In front of the lantern, so that the ground and roofs don't hide parts of the halo. Its size on the screen stays the same.
            _flame.WorldPosition = Object.WorldPosition - camera.Forward * 3;
        }
        // The ground would hide a light at height 0.
        _groundLight.Object.WorldPosition = Object.WorldPosition with { Y = .07f };
        _groundLight.Object.WorldRotation = Rotation.FromDegrees(90, 0, 0);
        // The light is weak by day. It is also weak close to the ground, since it would make the river look white.
        float strength = (.25f + .75f * EveningLight.Darkness) * Math.Clamp(Object.WorldPosition.Y, .35f, 1);
        _halo.Color = HaloColor.Fade(strength);
        _groundLight.Color = GroundLightColor.Fade(strength);
        // The flame's size varies by up to 5 %. Two waves of different lengths look irregular.
        float time = (float)App.Clock.ScaledNow + _phase;
        _flame.Scale = new(1 + .03f * MathF.Sin(time * 2.1f) + .02f * MathF.Sin(time * 5.3f));
    }

    protected override void OnEnable() => this.Animate(0, 1, .8f, Appear, Ease.OutQuad).InRealTime();

    /// <summary>Lets the light grow beyond its size, and then shrink back to it.</summary>
    void Appear(float progress)
    {
        const float peak = 1.3f, peakTime = .6f;
        float scale = progress < peakTime ? peak * progress / peakTime : float.Lerp(peak, 1, (progress - peakTime) / (1 - peakTime));
        // With a scale of 0, the parts couldn't be moved to a position in the world.
        Object.Scale = new(MathF.Max(.01f, scale));
    }

    /// <summary>Creates a round, soft spot of light as a sprite.</summary>
    /// <param name="size">The diameter, in world units.</param>
    internal static SpriteRenderer CreateSpot(float size, Color color)
    {
        var sprite = App.Assets.Get<Sprite>("fx-glow");
        return new() { Sprite = sprite, Color = color, Object = { Scale = new(size * sprite.PixelsPerUnit / sprite.Pixels.Width) } };
    }
}
