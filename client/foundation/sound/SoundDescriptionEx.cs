using static Corvane.SoundConfig.Mixer;

namespace Corvane;

/// <summary>Plays sounds: <c>SoundConfig.C.levelup.PlayOnceInUI()</c>. Null plays nothing.</summary>
/// <remarks>If a sound comes from no object, its quick repetitions get quieter, and equal sounds that start together are played only once.</remarks>
public static partial class SoundDescriptionEx
{
    /// <summary>Plays a sound once or, if there is a <paramref name="playCondition"/>, repeats it as long as the condition is true.</summary>
    /// <param name="soundType">The mixer that sets the volume.</param>
    /// <param name="isSingle">Whether to play nothing if the same sound is already playing.</param>
    /// <param name="go">The object from which the sound comes. The sound ends when the object is destroyed.</param>
    /// <param name="is3D">Whether the sound can be heard only near the object.</param>
    /// <param name="isMusic">Whether the player's setting for music applies, instead of that for sounds.</param>
    /// <returns>A task that completes when a single sound has started, or when a repeated one has stopped.</returns>
    public static async Task PlaySound(
        this SoundData? sound, MixerType soundType, bool isSingle = false, SceneObject? go = null, bool is3D = false,
        Func<bool>? playCondition = null, bool isMusic = false)
    {
        if (!sound.IsExist())
            return;
        var playing = SoundEmitters.Runtime.Where(emitter => emitter.ClipGUID == sound.asset.guid);
        if (isSingle && playing.Any())
            return;
        // Two equal sounds without a position that start at the same moment would only be louder than one.
        if (go == null && playCondition == null && playing.Any(emitter => emitter.HasJustBegun))
            return;
        var mixer = SoundConfig.C.mixer.GetMixer(soundType);
        var output = isMusic ? mixer.MusicGroup : mixer.SoundGroup;
        if (playCondition == null)
            await sound.PlayOnce(output, go, is3D);
        else
            await sound.PlayWhile(output, playCondition, go, is3D);
    }

    // Short forms of PlaySound, so that most callers need neither a mixer nor options: "Once" plays the sound to its end, "While" repeats it as long as
    // a condition is true, and "Entity" ends it with its object. The methods that end with "Sound" are for all other combinations.
    extension(SoundData? sound)
    {
        // The world.
        public void PlayOnceInDefault(bool isSingle = false) => sound.PlayDefaultSound(isSingle);
        public void PlayWhileInDefault(Func<bool> playCondition, bool isSingle = false) => sound.PlayDefaultSound(isSingle, playCondition: playCondition);
        public void PlayEntityInDefault(SceneObject go, bool isSingle = false, bool is3D = false, Func<bool>? playCondition = null) =>
            sound.PlayDefaultSound(isSingle, go, is3D, playCondition);
        public void PlayDefaultSound(bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null) =>
            sound.PlaySound(MixerType.Default, isSingle, go, is3D, playCondition).Forget();

        // Screens and buttons.
        public void PlayOnceInUI(bool isSingle = false) => sound.PlayUISound(isSingle);
        public void PlayWhileInUI(Func<bool> playCondition, bool isSingle = false) => sound.PlayUISound(isSingle, playCondition: playCondition);
        public void PlayUISound(bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null) =>
            sound.PlaySound(MixerType.UI, isSingle, go, is3D, playCondition).Forget();

        // Mini-games. Their music is played in the same way; that of the world comes from its scene.
        public void PlayOnceInMiniGame(bool isSingle = false) => sound.PlayMiniGameSound(isSingle);
        public void PlayWhileInMiniGame(Func<bool> playCondition, bool isSingle = false, bool isMusic = false) =>
            sound.PlayMiniGameSound(isSingle, playCondition: playCondition, isMusic: isMusic);
        public void PlayMiniGameSound(
            bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null, bool isMusic = false) =>
            sound.PlaySound(MixerType.MiniGame, isSingle, go, is3D, playCondition, isMusic).Forget();

        // Special moments. A sound that is played once silences the music until it has ended. A repeated one doesn't.
        public void PlayOnceInSpecial(bool isSingle = false) => sound.PlaySpecialSound(isSingle);
        public void PlaySpecialSound(bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null)
        {
            if (playCondition == null)
                MuteMusicDuring(sound).Forget();
            sound.PlaySound(MixerType.Special, isSingle, go, is3D, playCondition).Forget();
        }
    }
}
