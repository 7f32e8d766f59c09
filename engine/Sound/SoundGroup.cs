namespace Engine;

/// <summary>A volume for many sounds. Groups nest.</summary>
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

    /// <summary>0 is as recorded; -80 and below is silence.</summary>
    public float Decibels
    {
        get => _fadeEnd <= _fadeStart ? _to : float.Lerp(_from, _to, (float)Math.Clamp((App.Clock.Now - _fadeStart) / (_fadeEnd - _fadeStart), 0, 1));
        set
        {
            _to = value;
            _fadeStart = _fadeEnd = 0;
        }
    }

    /// <summary>Goes on while <see cref="Clock.Scale"/> is 0.</summary>
    public void Fade(float toDecibels, float seconds)
    {
        _from = Decibels;
        _to = toDecibels;
        _fadeStart = App.Clock.Now;
        _fadeEnd = _fadeStart + seconds;
    }

    /// <summary>What samples are multiplied with, the groups above included.</summary>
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
