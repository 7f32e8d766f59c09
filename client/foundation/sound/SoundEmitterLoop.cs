namespace Corvane;

/// <summary>Plays one sound in a loop, such as rain.</summary>
public sealed class SoundEmitterLoop : SoundEmitterPermanent
{
    ClipInfo? _clipInfo;

    /// <summary>The sound that starts when the scene has loaded. Null for silence until <see cref="Play"/> is called.</summary>
    public SoundData? sound { get; init; }

    public bool loop { get; init; } = true;

    /// <summary>The delay before the sound starts, in seconds. It isn't repeated with the sound.</summary>
    public float delay { get; init; }

    public override void WorldLoaded()
    {
        if (sound != null)
            Play(sound).Forget();
    }

    /// <summary>Plays another sound instead of the current one.</summary>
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
