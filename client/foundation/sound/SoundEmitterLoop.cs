namespace Corvane;

/// <summary>Plays one sound at a time, usually in a loop, such as rain.</summary>
public sealed class SoundEmitterLoop : SoundEmitterPermanent
{
    readonly InterruptibleProcess _requests = new();
    ClipInfo? _clipInfo;

    /// <summary>The sound that starts when the scene has loaded. Null for silence until <see cref="Play"/> is called.</summary>
    public SoundData? sound { get; init; }

    /// <summary>Whether sounds repeat. Otherwise, they are played once.</summary>
    public bool loop { get; init; } = true;

    /// <summary>How long <see cref="Play"/> waits before it starts a sound, in seconds. Different delays keep equal sounds from playing in step.</summary>
    public float delay { get; init; }

    public override void WorldLoaded()
    {
        if (sound != null)
            Play(sound).Forget();
    }

    /// <summary>Plays another sound instead of the current one. If this is called again before the sound has started, only the last one is played.</summary>
    public async Task Play(SoundData next)
    {
        var request = _requests.New();
        var source = await CreateAudioSource(next, loop);
        await Wait.Seconds(delay);
        if (request.interrupted)
            source.DestroyComponent();
        // Nothing starts if a newer call has replaced this one, the sound has no clip, or the scene has ended.
        if (source == null || source.IsDestroyed)
            return;
        _clipInfo?.source.DestroyComponent();
        _clipInfo = Start(source, next);
    }

    public override void UpdateEmitter() => _clipInfo?.Update();

    /// <summary>Starts the sound again from its beginning, even if it is still playing.</summary>
    public override void Replay() => _clipInfo?.source.Alive()?.Play();
}
