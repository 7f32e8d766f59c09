namespace Corvane;

/// <summary>Plays a sound clip at the position of its object. Fades out when the object is destroyed or deactivated.</summary>
public sealed class AudioSource : Component
{
    /// <summary>The time in which the clip fades out with its object, in seconds.</summary>
    const float FadeOut = 1;

    Voice _voice;

    public required SoundClip clip { get; init; }
    public required SoundGroup output { get; init; }

    /// <summary>The settings for positional sound. Null plays the clip equally loud everywhere.</summary>
    public AudioSettingsFor3D? space { get; init; }

    /// <summary>Whether the clip repeats. Changes apply when it is played again.</summary>
    public bool loop { get; set; }

    public float pitch { get; init; } = 1;

    public float volume
    {
        get;
        set => _voice.Volume = field = value;
    } = 1;

    /// <summary>The balance between left (-1) and right (1).</summary>
    public float panStereo
    {
        get;
        set => _voice.Pan = field = value;
    }

    public bool isPlaying => _voice.IsPlaying;

    /// <summary>Plays the clip from its beginning, even if it is already playing.</summary>
    public void Play()
    {
        _voice.Stop();
        if (!IsRunning)
            return;
        var flat = new SoundOptions { Group = output, Volume = volume, Pitch = pitch, Pan = panStereo, Loops = loop, At = Object, Spatial = 0 };
        _voice = App.Sound.Play(clip,
            space == null ? flat : flat with { Spatial = 1, Range = (space.minDistance, space.maxDistance), FlatWithin = space.flatWithin });
    }

    protected override void OnDisable() => _voice.Stop(FadeOut);
}
