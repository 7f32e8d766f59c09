namespace Corvane;

/// <summary>Controls a playing sound: fades its volume, and turns it with the player's head if the headphones report the head's direction.</summary>
/// <remarks>Uses the clock of the sound device, so that slow frames don't make the fade longer.</remarks>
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

    /// <summary>Whether the sound has started and hasn't ended.</summary>
    public bool IsPlaying => source is { IsDestroyed: false, isPlaying: true };

    /// <summary>Fades from the current volume to another one.</summary>
    /// <param name="volume">The new volume, from 0 to 1.</param>
    /// <param name="duration">The duration in seconds. With 0, the volume changes in the next frame.</param>
    public void ToVolume(float volume, float duration)
    {
        _fromVolume = source.volume;
        _toVolume = volume;
        _fromTime = App.Sound.Time;
        _toTime = _fromTime + duration;
    }

    /// <summary>Updates the volume and the balance. Must be called in each frame, and overwrites other changes of the volume, also after the fade.</summary>
    public void Update()
    {
        double time = App.Sound.Time;
        // Until the clock moves on, there is nothing to update, and a fade without a duration would divide zero by zero.
        if (time <= _fromTime || source.IsDestroyed)
            return;
        double progress = Math.Clamp((time - _fromTime) / (_toTime - _fromTime), 0, 1);
        source.volume = float.Lerp(_fromVolume, _toVolume, (float)progress);
        source.panStereo = HeadphoneController.HeadRotation;
    }
}
