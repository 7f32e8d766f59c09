namespace Corvane;

/// <summary>A component that plays sounds. <see cref="SoundEmitters"/> contains all instances and calls their methods.</summary>
public abstract class SoundEmitterBase : Component
{
    /// <summary>Called once: immediately if a scene has already loaded, otherwise when the next one has.</summary>
    public virtual void WorldLoaded() { }

    /// <summary>Called in every frame while the component is running, for example to fade sounds.</summary>
    public virtual void UpdateEmitter() { }

    /// <summary>Restarts lasting sounds, such as rain or music, for example when the audio devices have changed.</summary>
    public virtual void Replay() { }

    /// <summary>Returns a random value between two others, for a volume, a pitch or a pause. It makes each repetition of a sound slightly different.</summary>
    protected internal static float Between(float from, float to) => from + MathUtils.Random(to - from);

    protected override void OnCreate() => SoundEmitters.Register(this);
    protected override void OnDestroy() => SoundEmitters.Unregister(this);
}
