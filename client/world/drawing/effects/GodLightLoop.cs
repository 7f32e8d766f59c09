namespace Corvane.World;

/// <summary>Rays of light that come and go.</summary>
public sealed class GodLightLoop : Component
{
    /// <summary>The longest darkness, in seconds.</summary>
    const float LongestPause = 5;

    SceneObject? _light;

    /// <summary>Makes the rays out of pictures.</summary>
    public Func<SceneObject>? lightPrefab { get; init; }

    /// <summary>Rays that are there already.</summary>
    public SceneObject? createdObject { get; init; }

    /// <summary>Seconds that full light would take to come, and to go.</summary>
    public Vector2 timeSpawn { get; init; } = new(2, 4);

    /// <summary>Least and most light.</summary>
    public Vector2 colorDelta { get; init; } = new(0, .6f);

    public static void SetColor(ReadOnlySpan<SpriteRenderer> renderers, Color color)
    {
        foreach (var renderer in renderers)
            renderer.Color = color;
    }

    protected override void OnEnable() => StartRoutine(Shine());

    IEnumerator<Wait> Shine()
    {
        // One is enough for all times it is switched on.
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
