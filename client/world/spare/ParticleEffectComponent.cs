namespace Corvane.World;

/// <summary>Lets animations start and stop particles.</summary>
public sealed class ParticleEffectComponent : Component
{
    public required Particles effect { get; init; }

    /// <summary>Restarts the <see cref="effect"/>. Also starts all particles on its child objects.</summary>
    public void PlayEffectOnce()
    {
        // Disabling removes the particles that are still visible.
        effect.Enabled = false;
        effect.Enabled = true;
        Play();
    }

    public void EmitOnce(int count) => effect.Emit(count);

    public void Play() => SetEmitting(true);

    /// <summary>Creates no more particles. Those that are already visible continue.</summary>
    public void Stop() => SetEmitting(false);

    void SetEmitting(bool emits)
    {
        foreach (var particles in effect.Object.AllBelow<Particles>())
            particles.Emits = emits;
    }
}
