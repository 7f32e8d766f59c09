using Corvane.Modules;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Plays the music and the ambient sounds of the farm and the town.</summary>
public sealed class HomeSceneLand : WorldComponent<HomeSceneLand>
{
    static readonly SoundData[] Tunes = [Tune("tune-farm"), Tune("tune-town"), Tune("tune-evening")];

    /// <summary>The music for scenarios.</summary>
    static readonly SoundData Theme = Tune("tune-lanterns");

    static readonly SoundData Birds = new() { asset = { guid = "birds" }, minVolume = .3f, maxVolume = .5f, minPitch = .9f, maxPitch = 1.1f };

    /// <summary>Plays the music, with a pause after each tune so that it doesn't get tiresome.</summary>
    readonly SoundEmitter _music = new()
    {
        sounds = Tunes,
        minPause = 25,
        maxPause = 70,
        startWithPause = false,
        fadeTime = 1,
        output = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default).MusicGroup
    };

    readonly List<LandData.Ambience> _unheard = [.. LandData.Instance.sounds];

    public HomeSceneLand() => Children = [_music, new SoundEmitter { sounds = [Birds], minPause = 12, maxPause = 40 }];

    /// <summary>Plays the music for scenarios instead of the usual one.</summary>
    public void PlayTheme() => _music.Play(Theme).Forget();

    /// <summary>Ends the music for scenarios. The usual music continues after a pause.</summary>
    public void EndTheme() => _music.Pause();

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(_ => AddSounds()));
        AddSounds();
    }

    /// <summary>Starts the ambient sounds of the land, and those of all buildings that are finished by now.</summary>
    void AddSounds() => _unheard.RemoveAll(ambience =>
    {
        bool isHeard = ambience.building == SceneId.None || PlayerCity.InstanceReadonly.slots[ambience.building] is { IsBuilt: true };
        if (isHeard)
            foreach (var position in ambience.at)
                AddSound(ambience, position);
        return isHeard;
    });

    void AddSound(LandData.Ambience ambience, Vector2 position)
    {
        var sound = new SoundData
        {
            asset = { guid = ambience.sound },
            minVolume = ambience.volume * .8f,
            maxVolume = ambience.volume,
            minPitch = .92f,
            maxPitch = 1.08f
        };
        var space = new AudioSettingsFor3D { minDistance = 1, maxDistance = ambience.reach };
        SoundEmitterBase emitter = ambience.pause == 0
            ? new SoundEmitterLoop { sound = sound, settingsFor3D = space, fadeTime = 1, delay = MathUtils.Random(4) }
            : new SoundEmitter { sounds = [sound], settingsFor3D = space, fadeTime = .5f, minPause = ambience.pause / 2, maxPause = ambience.pause * 1.5f };
        emitter.Object.Position = FieldSpace.ToWorld(position);
        Object.AddChild(emitter);
    }

    /// <summary>Returns a tune, at a volume at which it stays in the background.</summary>
    static SoundData Tune(string name) => new() { asset = { guid = name }, minVolume = .5f, maxVolume = .5f };
}
