namespace Engine;

/// <summary>A volume that several sounds share, such as that of all music. A group can belong to another group.</summary>
public sealed class SoundGroup
{
    /// <summary>The highest volume that is completely silent, and the lowest one that the player notices, in decibels.</summary>
    const float Silence = -80, Faint = -40;

    readonly SoundGroup? _parent;
    float _from, _to;
    double _fadeStart, _fadeEnd;

    public SoundGroup(string name, SoundGroup? parent = null)
    {
        Name = name;
        _parent = parent;
    }

    public string Name { get; }

    /// <summary>The volume in decibels: 0 is the volume of the recording, -80 or less is silence.</summary>
    public float Decibels
    {
        get => _fadeEnd <= _fadeStart ? _to : float.Lerp(_from, _to, (float)Math.Clamp((App.Clock.Now - _fadeStart) / (_fadeEnd - _fadeStart), 0, 1));
        set
        {
            _to = value;
            _fadeStart = _fadeEnd = 0;
        }
    }

    /// <summary>Changes the volume gradually, also while the game is paused.</summary>
    public void Fade(float toDecibels, float seconds)
    {
        _from = Decibels;
        _to = toDecibels;
        _fadeStart = App.Clock.Now;
        _fadeEnd = _fadeStart + seconds;
    }

    /// <summary>Fades to a higher or lower volume. <paramref name="seconds"/> applies only to the part of the fade that the player can hear.</summary>
    /// <param name="seconds">How long the player hears a fade between silence and full volume.</param>
    public void FadeAudibly(float toDecibels, float seconds)
    {
        if (toDecibels > Decibels)
        {
            // Skip the inaudible part, so that the player hears the sound immediately.
            Decibels = MathF.Max(Decibels, Faint);
            Fade(toDecibels, seconds);
        }
        else
            // The inaudible part, at the end, takes additional time.
            Fade(toDecibels, seconds * (toDecibels - Decibels) / Faint);
    }

    /// <summary>The factor by which samples are multiplied. Includes the volumes of the groups to which this one belongs.</summary>
    internal float Gain
    {
        get
        {
            float decibels = Decibels;
            float own = decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);
            return _parent == null ? own : own * _parent.Gain;
        }
    }
}
