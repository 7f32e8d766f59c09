namespace Corvane;

/// <summary>A component that plays sounds. All of them are registered in <see cref="SoundEmitters"/>.</summary>
public abstract class SoundEmitterBase : Component
{
    /// <summary>Called once, as soon as the component exists and a scene has loaded.</summary>
    public virtual void WorldLoaded() { }

    public virtual void UpdateEmitter() { }

    /// <summary>Starts the component's sounds again. Called when the sound device has changed, because that can end them.</summary>
    public virtual void Replay() { }

    /// <summary>Returns a random number between two others. It makes each repetition of a sound slightly different.</summary>
    protected internal static float Between(float from, float to) => from + MathUtils.Random(to - from);

    protected override void OnCreate() => SoundEmitters.Register(this);

    protected override void OnDestroy() => SoundEmitters.Unregister(this);
}
