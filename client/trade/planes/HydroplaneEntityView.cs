using Corvane.World;

namespace Corvane.Trade;

/// <summary>The model of the pier, with a jetty for each additional plane, and a flashing lamp that lights up its surroundings.</summary>
public sealed class HydroplaneEntityView : EntityView
{
    static readonly ShaderValueName LightPosition = "_LightPosition", LightIntensity = "_LightIntensity";

    static readonly Color LampColor = Color.Hex(0xFFD777);

    readonly SpriteRenderer _planeLight = new() { IgnoresGroup = true, Object = { Position = new(0, .27f, 0), Scale = new(.5f) } };

    /// <summary>Sets the shader values for the lamp's light. Stored in a field, because a new lambda in each frame would allocate memory.</summary>
    readonly Action<ShaderValues> _light;

    public HydroplaneEntityView(SceneObject model) : base(model)
    {
        _light = look =>
        {
            look.Set(LightPosition, new Vector4(_planeLight.Object.WorldPosition, 0));
            look.Set(LightIntensity, _planeLight.Color.A);
        };
        _planeLight.Sprite = App.Assets.Get<Sprite>("fx-glow");
        FindPart("lamp")?.AddChild(_planeLight);
    }

    /// <summary>Shows one jetty for each plane after the first.</summary>
    /// <param name="level">The number of planes.</param>
    public void SetHydroplaneBuildingLevel(int level)
    {
        for (int stage = 2; FindPart($"stage{stage}") is { } jetty; stage++)
            jetty.Active = stage <= level;
        UpdateState();
    }

    protected override void OnCreate()
    {
        if (Cameras.Instance is { } cameras)
            _planeLight.Object.WorldRotation = cameras.TerrainCamera.Object.WorldRotation;
        // Two short flashes, and a pause.
        this.Animate(0, 3, 3, time => Shine(time < 1 ? MathF.Abs(MathF.Sin(time * MathF.Tau)) : 0), Ease.Linear).Repeat();
    }

    void Shine(float intensity)
    {
        _planeLight.Color = LampColor.Fade(intensity);
        UpdateMaterial(_light);
    }
}
