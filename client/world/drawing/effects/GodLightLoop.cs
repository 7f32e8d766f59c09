namespace Corvane.World;

/// <summary>Fades rays of sunlight in and out, with random pauses.</summary>
public sealed class GodLightLoop : Component
{
    /// <summary>The maximum pause before the rays appear again, in seconds.</summary>
    const float LongestPause = 5;

    SceneObject? _light;

    /// <summary>Creates the rays, which consist of sprites. Not needed if <see cref="createdObject"/> is set.</summary>
    public Func<SceneObject>? lightPrefab { get; init; }

    /// <summary>Existing rays to use, or null to create them with <see cref="lightPrefab"/>.</summary>
    public SceneObject? createdObject { get; init; }

    /// <summary>The durations of fades from opacity 0 to 1 and from 1 to 0, in seconds. A narrower range in <see cref="colorDelta"/> shortens both.</summary>
    public Vector2 timeSpawn { get; init; } = new(2, 4);

    /// <summary>The minimum and maximum opacity of the rays.</summary>
    public Vector2 colorDelta { get; init; } = new(0, .6f);

    public static void SetColor(ReadOnlySpan<SpriteRenderer> renderers, Color color)
    {
        foreach (var renderer in renderers)
            renderer.Color = color;
    }

    protected override void OnEnable() => StartRoutine(Shine());

    IEnumerator<Wait> Shine()
    {
        // The rays are created only once, however often this component is enabled.
        var light = _light ??= createdObject ?? Object.AddChild(lightPrefab!());
        light.Active = true;
        SpriteRenderer[] renderers = [.. light.AllBelow<SpriteRenderer>(inactive: true).ToArray()];
        while (renderers.Length > 0)
        {
            yield return Wait.Seconds(MathUtils.Random(LongestPause));
            var color = renderers[0].Color;
            SetColor(renderers, color);
            while (color.A < colorDelta.Y)
            {
                yield return Wait.NextFrame;
                SetColor(renderers, color = color with { A = color.A + App.Clock.Delta / timeSpawn.X });
            }
            while (color.A > colorDelta.X)
            {
                yield return Wait.NextFrame;
                SetColor(renderers, color = color with { A = color.A - App.Clock.Delta / timeSpawn.Y });
            }
        }
    }
}
