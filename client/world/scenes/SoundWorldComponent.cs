using static Corvane.SoundConfig.Mixer;

namespace Corvane.World;

/// <summary>Controls what the player hears in a scene: which part of the game is audible, and whether there is music. All changes are fades.</summary>
public sealed class SoundWorldComponent : WorldComponent<SoundWorldComponent>, ISoundWorld, IUpdate
{
    /// <summary>The volumes of the part of the game that is audible, or will be after the current fade.</summary>
    SoundConfig.MixerWrapper? _activeMixer;

    /// <summary>The number of calls of <see cref="MuteMusic"/> that currently silence the music. They can overlap.</summary>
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

    /// <summary>Fades from the sounds of one part of the game to those of another, such as a minigame. The last call wins.</summary>
    public void SetActiveMixer(MixerType type) => ChangeMixer(SoundConfig.C.mixer.GetMixer(type)).Forget();

    /// <summary>Fades the music out for a special sound of this duration, in seconds, and then in again.</summary>
    public void MuteMusic(float duration) => Mute(duration).Forget();

    /// <summary>Applies the player's settings for sound and music.</summary>
    public void UpdateState()
    {
        SoundConfig.C.mixer.SetSoundVolumeForAllMixers(Status.InstanceReadonly.soundOff ? 0 : 1).Forget();
        FadeMusic().Forget();
    }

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
        _mutes++;
        await FadeMusic();
        await Wait.Seconds(duration);
        _mutes--;
        // The scene may have been replaced in the meantime. A new scene sets the volume itself.
        if (!IsDestroyed && Profile.current != null)
            await FadeMusic();
    }

    Task FadeMusic()
    {
        bool isSilent = _mutes > 0 || Status.InstanceReadonly.musicOff;
        return SoundConfig.C.mixer.SetMusicVolumeForAllMixers(isSilent ? 0 : 1);
    }
}
