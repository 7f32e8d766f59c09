namespace Corvane.World;

/// <summary>A spot of light, such as a firefly or a glint, that appears here and there, stays for a while and fades away.</summary>
public sealed class LightController : Component
{
    SceneObject? _light;

    /// <summary>Where it may appear.</summary>
    public required SceneObject[] Positions { get; init; }

    /// <summary>Makes the spot out of pictures.</summary>
    public required Func<SceneObject> lightPoint { get; init; }

    /// <summary>Least and most seconds without light.</summary>
    public Vector2 delay { get; init; }

    /// <summary>Least and most seconds of full light.</summary>
    public Vector2 timing { get; init; }

    /// <summary>Seconds in which it comes.</summary>
    public float spawnTime { get; init; }

    /// <summary>Seconds in which it goes.</summary>
    public float destroyTime { get; init; }

    protected override void OnEnable() => StartRoutine(Shine());

    /// <summary>One that was interrupted must not stay lit.</summary>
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
