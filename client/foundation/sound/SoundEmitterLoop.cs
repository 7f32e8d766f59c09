namespace Corvane;

/// <summary>Plays one sound in a loop, such as rain.</summary>
public sealed class SoundEmitterLoop : SoundEmitterPermanent
{
    ClipInfo? _clipInfo;

    /// <summary>The sound that starts when the scene has loaded. Null for silence until <see cref="Play"/> is called.</summary>
    public SoundData? sound { get; init; }

    /// <summary>Whether the sound repeats. All sounds in today's game do.</summary>
    public bool loop { get; init; } = true;

    /// <summary>How long <see cref="Play"/> waits before it starts a sound, in seconds. Different delays keep equal sounds from playing in step.</summary>
    public float delay { get; init; }

    public override void WorldLoaded()
    {
        if (sound != null)
            Play(sound).Forget();
    }

    /// <summary>Plays another sound instead of the current one. The caller must wait until it has started before playing the next one.</summary>
    public async Task Play(SoundData sound)
    {
        var source = await CreateAudioSource(sound, loop);
        if (source == null)
            return;
        await Wait.Seconds(delay);
        if (source.IsDestroyed)
            return;
        _clipInfo?.source.DestroyComponent();
        _clipInfo = Start(source, sound);
    }

    public override void UpdateEmitter() => _clipInfo?.Update();

    public override void Replay() => _clipInfo?.source.Alive()?.Play();
}
