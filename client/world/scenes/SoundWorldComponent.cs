using static Corvane.SoundConfig.Mixer;

namespace Corvane.World;

/// <summary>Controls the sound of a scene: volumes, fades, and the player's sound settings.</summary>
public sealed class SoundWorldComponent : WorldComponent<SoundWorldComponent>, ISoundWorld, IUpdate
{
    /// <summary>The lowest volume of the mixer, which is inaudible.</summary>
    const float Silent = .0001f;

    SoundConfig.MixerWrapper? _activeMixer;

    /// <summary>The number of sounds that currently silence the music.</summary>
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
        // The listener is at the centre of the view, not at the camera high above.
        Object.WorldPosition = WorldController.Instance!.CameraController.WorldFocus;
        SoundEmitters.Update();
    }

    /// <summary>Fades from the sounds of one part of the game to those of another, such as a minigame.</summary>
    public void SetActiveMixer(MixerType type) => ChangeMixer(SoundConfig.C.mixer.GetMixer(type)).Forget();

    public void MuteMusic(float duration) => Mute(duration).Forget();

    /// <summary>Applies the player's settings for sound and music.</summary>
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
        var before = _activeMixer;
        _activeMixer = mixer;
        if (before != null && before != mixer)
            await before.SetMixerVolume(0);
        // Another part of the game may have become active during the fade.
        if (_activeMixer == mixer)
            await mixer.SetMixerVolume(1);
    }

    async Task Mute(float duration)
    {
        var mixer = SoundConfig.C.mixer;
        _mutes++;
        using (new Finally(() => _mutes--))
        {
            await mixer.SetMusicVolumeForAllMixers(Silent);
            await Wait.Seconds(duration);
        }
        // Another sound may still need the silence, or the scene may have been replaced. A new scene sets the volume itself.
        if (_mutes == 0 && !IsDestroyed && Profile.current != null)
            await mixer.SetMusicVolumeForAllMixers(MusicVolume);
    }
}
