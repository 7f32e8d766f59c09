using Corvane.Modules;
using static Corvane.SoundConfig.Mixer;

namespace Corvane.World;

/// <summary>Leads the sounds of a scene: keeps their fades going, and follows what the player has switched off.</summary>
public sealed class SoundWorldComponent : WorldComponent<SoundWorldComponent>, ISoundWorld, IUpdate
{
    /// <summary>Lower than anybody hears.</summary>
    const float Silent = .0001f;

    SoundConfig.MixerWrapper? _activeMixer;

    /// <summary>Special sounds for which the music is quiet, whatever the settings say.</summary>
    int _mutes;

    public override void WorldLoaded()
    {
        SoundEmitters.EnterWorld(this);
        App.Sound.Listener = Object;
        SetActiveMixer(MixerType.Default);
        UpdateState();
        Own(App.Sound.DeviceChanged.Follow(SoundEmitters.ReplayAll));
    }

    public void Update()
    {
        // The ears are where the player looks, not up where the camera is.
        Object.WorldPosition = WorldController.Instance!.CameraController.WorldFocus;
        SoundEmitters.Update();
    }

    /// <summary>Fades from one part of the game over to another, such as a game within the game.</summary>
    public void SetActiveMixer(MixerType type) => ChangeMixer(SoundConfig.C.mixer.GetMixer(type)).Forget();

    /// <summary>Makes the music step back for a while.</summary>
    /// <param name="duration">Seconds.</param>
    public void MuteMusic(float duration) => Mute(duration).Forget();

    /// <summary>Applies what the player has switched off.</summary>
    public void UpdateState()
    {
        var mixer = SoundConfig.C.mixer;
        mixer.SetSoundVolumeForAllMixers(Status.InstanceReadonly.soundOff ? Silent : 1).Forget();
        if (_mutes == 0)
            mixer.SetMusicVolumeForAllMixers(MusicVolume).Forget();
    }

    static float MusicVolume => Status.InstanceReadonly.musicOff ? Silent : 1;

    async Task ChangeMixer(SoundConfig.MixerWrapper mixer)
    {
        (var before, _activeMixer) = (_activeMixer, mixer);
        if (before != null && before != mixer)
            await before.SetMixerVolume(0);
        // The player may have gone on meanwhile.
        if (_activeMixer == mixer)
            await mixer.SetMixerVolume(1);
    }

    async Task Mute(float duration)
    {
        var mixer = SoundConfig.C.mixer;
        _mutes++;
        try
        {
            await mixer.SetMusicVolumeForAllMixers(Silent);
            await Wait.Seconds(duration);
        }
        finally
        {
            _mutes--;
        }
        // Another one may still be heard, and the next scene sets its own volumes, as does the next run.
        if (_mutes == 0 && !IsDestroyed && Profile.current != null)
            await mixer.SetMusicVolumeForAllMixers(MusicVolume);
    }
}
