namespace Corvane.World;

/// <summary>A spot of light, such as a firefly, that appears at random positions and fades out again.</summary>
public sealed class LightController : Component
{
    SceneObject? _light;

    public required SceneObject[] Positions { get; init; }

    /// <summary>Creates the light, which consists of sprites.</summary>
    public required Func<SceneObject> lightPoint { get; init; }

    /// <summary>The minimum and maximum time without light, in seconds.</summary>
    public Vector2 delay { get; init; }

    /// <summary>The minimum and maximum time between fading in and fading out, in seconds.</summary>
    public Vector2 timing { get; init; }

    /// <summary>The time in which the light fades in, in seconds.</summary>
    public float spawnTime { get; init; }

    /// <summary>The time in which the light fades out, in seconds.</summary>
    public float destroyTime { get; init; }

    protected override void OnEnable() => StartRoutine(Shine());

    /// <summary>Hides the light, which would otherwise stay visible when its routine is interrupted.</summary>
    protected override void OnDisable() => _light.Alive()?.Active = false;

    IEnumerator<Wait> Shine()
    {
        var light = _light ??= Object.AddChild(lightPoint());
        light.Active = false;
        while (Positions.Length > 0)
        {
            yield return Wait.Seconds(Between(delay));
            light.WorldPosition = Positions.GetVornRandomElement().WorldPosition;
            light.Active = true;
            for (float time = 0; time < spawnTime; time += App.Clock.Delta)
            {
                SetAlpha(time / spawnTime);
                yield return Wait.NextFrame;
            }
            SetAlpha(1);
            yield return Wait.Seconds(Between(timing));
            for (float time = 0; time < destroyTime; time += App.Clock.Delta)
            {
                SetAlpha(1 - time / destroyTime);
                yield return Wait.NextFrame;
            }
            light.Active = false;
        }
    }

    void SetAlpha(float alpha)
    {
        foreach (var picture in _light!.AllBelow<SpriteRenderer>())
            picture.Color = picture.Color with { A = alpha };
    }

    static float Between(Vector2 range) => range.X + MathUtils.Random(range.Y - range.X);
}
