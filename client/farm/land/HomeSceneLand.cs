using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Plays the sounds that belong to certain positions on the farm and in the town, such as waves at the shore.</summary>
public sealed class HomeSceneLand : WorldComponent<HomeSceneLand>
{
    readonly List<LandData.Ambience> _unheard = [.. LandData.Instance.sounds];

    public override void WorldLoaded()
    {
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
}
