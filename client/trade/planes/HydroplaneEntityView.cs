using Corvane.World;

namespace Corvane.Trade;

/// <summary>The pier as it looks: with a jetty for each further plane, and a lamp that shows pilots the way.</summary>
public sealed class HydroplaneEntityView : EntityView
{
    static readonly Color LampColor = Color.Hex(0xFFD777);

    readonly SpriteRenderer _planeLight = new() { IgnoresGroup = true, Object = { Position = new(0, .27f, 0), Scale = new(.5f) } };

    public HydroplaneEntityView(SceneObject model) : base(model)
    {
        _planeLight.Sprite = App.Assets.Get<Sprite>("fx-glow");
        FindPart("lamp")?.AddChild(_planeLight);
    }

    /// <param name="level">How many planes there are.</param>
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
        this.Animate(0, 3, 3, time => _planeLight.Color = LampColor.Fade(time < 1 ? MathF.Abs(MathF.Sin(time * MathF.Tau)) : 0), Ease.Linear).Repeat();
    }
}
