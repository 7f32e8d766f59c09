namespace Corvane;

/// <summary>Plays a random sound on request, but never two at the same time. Used for the dog, for example.</summary>
public sealed class SoundEmitterSequiential : SoundEmitterPermanent
{
    ClipInfo? _playing;
    bool _isLoading;

    public IReadOnlyList<SoundData> sounds { get; init; } = [];

    public bool IsPlaying => _isLoading || _playing is { IsPlaying: true };

    public void PlayRandomSound()
    {
        if (sounds.Count > 0 && !IsPlaying)
            Play(sounds.GetVornRandomElement()).Forget();
    }

    public override void UpdateEmitter() => _playing?.Update();

    async Task Play(SoundData sound)
    {
        _isLoading = true;
        using var end = new Finally(() => _isLoading = false);
        var source = await CreateAudioSource(sound, loop: false);
        if (source == null)
            return;
        _playing = Start(source, sound);
        EndAfter(_playing, sound.GetSeconds(source)).Forget();
    }
}
