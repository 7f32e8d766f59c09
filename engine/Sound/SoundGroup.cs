namespace Engine;

/// <summary>A volume that several sounds share, such as that of all music. A group can belong to another group.</summary>
public sealed class SoundGroup
{
    const float Silence = -80;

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
