namespace Corvane;

/// <summary>The fade of one playing sound, by the clock of the sound device: slow frames don't make it longer.</summary>
public sealed class ClipInfo
{
    float _fromVolume, _toVolume;
    double _fromTime, _toTime;

    public ClipInfo(AudioSource source, float volume, float duration)
    {
        this.source = source;
        ToVolume(volume, duration);
    }

    public AudioSource source { get; }

    public bool IsPlaying => source is { IsDestroyed: false, isPlaying: true };

    /// <summary>Goes there from the volume that it has now.</summary>
    /// <param name="volume">From 0 to 1.</param>
    /// <param name="duration">Seconds; 0 jumps in the next frame.</param>
    public void ToVolume(float volume, float duration)
    {
        (_fromVolume, _toVolume) = (source.volume, volume);
        _fromTime = App.Sound.Time;
        _toTime = _fromTime + duration;
    }

    /// <summary>To be called every frame.</summary>
    public void Update()
    {
        double time = App.Sound.Time;
        if (time <= _fromTime || source.IsDestroyed)
            return;
        source.volume = float.Lerp(_fromVolume, _toVolume, (float)Math.Clamp((time - _fromTime) / (_toTime - _fromTime), 0, 1));
        source.panStereo = HeadphoneController.HeadRotation;
    }
}
