using static Corvane.SoundConfig.Mixer;

namespace Corvane;

// Starts and ends sounds. SoundDescriptionEx.cs contains short forms of PlaySound for the different parts of the game.
public static partial class SoundDescriptionEx
{
    /// <summary>Plays a sound once or, if there is a <paramref name="playCondition"/>, repeats it as long as the condition is true.</summary>
    /// <param name="sound">The sound. Null plays nothing.</param>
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

    /// <summary>Plays a sound to its end. Completes as soon as the sound has started.</summary>
    public static async Task PlayOnce(this SoundData info, SoundGroup output, SceneObject? go = null, bool is3D = false)
    {
        var emitter = await SoundEmitterRuntime.Create(info, output, go, is3D);
        if (emitter == null)
            return;
        emitter.Source.Play();
        emitter.EndAfter(info.GetSeconds(emitter.Source)).Forget();
    }

    /// <summary>Repeats a sound as long as a condition is true. Completes when the sound has stopped.</summary>
    public static async Task PlayWhile(this SoundData info, SoundGroup output, Func<bool> playCondition, SceneObject? go = null, bool is3D = false)
    {
        var emitter = await SoundEmitterRuntime.Create(info, output, go, is3D);
        if (emitter == null)
            return;
        emitter.Source.loop = true;
        emitter.Source.Play();
        do
            await Wait.NextFrame;
        while (!emitter.IsDestroyed && playCondition());
        emitter.End();
    }

    /// <summary>Silences the music for as long as a sound takes.</summary>
    static async Task MuteMusicDuring(SoundData? sound)
    {
        // PlaySound may choose another take, but all takes of a sound have about the same length.
        var clip = await sound.LoadAsset();
        if (sound != null && clip != null)
            SoundEmitters.World?.MuteMusic(sound.GetLength(clip));
    }
}
