namespace Corvane;

/// <summary>Plays a clip from where its object is, and is silent as soon as that is gone or switched off.</summary>
public sealed class AudioSource : Component
{
    Voice _voice;

    public required SoundClip clip { get; init; }
    public required SoundGroup output { get; init; }

    /// <summary>Null is heard the same from everywhere.</summary>
    public AudioSettingsFor3D? space { get; init; }

    /// <summary>Counts from the next start on.</summary>
    public bool loop { get; set; }

    public float pitch { get; init; } = 1;

    public float volume
    {
        get;
        set
        {
            field = value;
            _voice.Volume = value;
        }
    } = 1;

    /// <summary>-1 is left, 1 right.</summary>
    public float panStereo
    {
        get;
        set
        {
            field = value;
            _voice.Pan = value;
        }
    }

    public bool isPlaying => _voice.IsPlaying;

    /// <summary>Begins anew if it plays already.</summary>
    public void Play()
    {
        _voice.Stop();
        if (!IsRunning)
            return;
        var flat = new SoundOptions { Group = output, Volume = volume, Pitch = pitch, Pan = panStereo, Loops = loop, At = Object, Spatial = 0 };
        _voice = App.Sound.Play(clip, space == null ? flat : flat with { Spatial = 1, Range = (space.minDistance, space.maxDistance), FlatWithin = space.flatWithin });
    }

    protected override void OnDisable() => _voice.Stop();
}
