namespace Corvane;

/// <summary>Something that makes sounds. <see cref="SoundEmitters"/> knows all of them.</summary>
public abstract class SoundEmitterBase : Component
{
    /// <summary>The scene that it belongs to is ready.</summary>
    public virtual void WorldLoaded() { }

    /// <summary>Called every frame.</summary>
    public virtual void UpdateEmitter() { }

    /// <summary>The sound device has changed, and what played may have ended.</summary>
    public virtual void Replay() { }

    /// <summary>Each play is a little different.</summary>
    protected internal static float Between(float from, float to) => from + MathUtils.Random(to - from);

    protected override void OnCreate() => SoundEmitters.Register(this);

    protected override void OnDestroy() => SoundEmitters.Unregister(this);
}
