namespace Corvane.World;

/// <summary>Lets movements start and stop particles.</summary>
public sealed class ParticleEffectComponent : Component
{
    public required Particles effect { get; init; }

    /// <summary>Begins anew, with all that belongs to it.</summary>
    public void PlayEffectOnce()
    {
        // Switched off, it forgets what is in the air.
        effect.Enabled = false;
        effect.Enabled = true;
        Play();
    }

    public void EmitOnce(int count) => effect.Emit(count);

    public void Play() => SetEmitting(true);

    /// <summary>What is in the air flies on.</summary>
    public void Stop() => SetEmitting(false);

    void SetEmitting(bool emits)
    {
        foreach (var particles in effect.Object.AllBelow<Particles>())
            particles.Emits = emits;
    }
}
