namespace Corvane;

/// <summary>The two volumes that players can switch off. Their choice outlives the game.</summary>
public static class SoundMixers
{
    const float Silence = -80, MusicVolume = -11;

    public static readonly SoundGroup Music = new("Music"), Sounds = new("Sounds");

    public static bool HasMusic
    {
        get => Get(Music);
        set => Set(Music, value);
    }

    public static bool HasSounds
    {
        get => Get(Sounds);
        set => Set(Sounds, value);
    }

    /// <summary>Brings both to what the player chose last time.</summary>
    public static void Restore()
    {
        Apply(Music, HasMusic);
        Apply(Sounds, HasSounds);
    }

    static bool Get(SoundGroup group) => App.Platform.Settings.GetInt(group.Name, 1) != 0;

    static void Set(SoundGroup group, bool on)
    {
        App.Platform.Settings.Set(group.Name, on ? 1 : 0);
        Apply(group, on);
    }

    /// <summary>The music stays behind everything else.</summary>
    static void Apply(SoundGroup group, bool on) => group.Decibels = !on ? Silence : group == Music ? MusicVolume : 0;
}
