using System.Diagnostics.CodeAnalysis;
using static Corvane.SoundConfig.Mixer;

namespace Corvane;

// Loads the clips of sounds, and starts and ends them.
public static partial class SoundDescriptionEx
{
    /// <summary>Returns whether the sound has a clip.</summary>
    public static bool IsExist([NotNullWhen(true)] this SoundData? sound) => sound is { asset.guid: not "" };

    /// <summary>Loads one of the sound's clips at random. Returns null if the sound has none.</summary>
    public static async Task<SoundClip?> LoadAsset(this SoundData? sound)
    {
        if (!sound.IsExist())
            return null;
        string take = sound.Takes().ToArray().GetVornRandomElement();
        return App.Assets.Find<SoundClip>(take) ?? await App.Assets.LoadAsync<SoundClip>(take);
    }

    /// <summary>Returns the names of the sound's clips. Many sounds have several slightly different ones: <c>tap</c>, <c>tap-2</c>, <c>tap-3</c>.</summary>
    public static IEnumerable<string> Takes(this SoundData? sound)
    {
        if (!sound.IsExist())
            yield break;
        string name = sound.asset.guid;
        yield return name;
        for (int take = 2; App.Assets.Has($"{name}-{take}"); take++)
            yield return $"{name}-{take}";
    }

    /// <summary>Plays a sound. Completes when the sound has started or, if there is a <paramref name="playCondition"/>, when the sound has stopped.</summary>
    /// <param name="sound">The sound. Null plays nothing.</param>
    /// <param name="soundType">The mixer that sets the volume.</param>
    /// <param name="isSingle">Whether to play nothing if the same sound is already playing.</param>
    /// <param name="go">The object from which the sound comes. The sound ends when the object is destroyed.</param>
    /// <param name="is3D">Whether the sound can be heard only near the object.</param>
    /// <param name="playCondition">Repeats the sound as long as this is true. Null plays it once.</param>
    /// <param name="isMusic">Whether the player's setting for music applies, instead of that for sounds.</param>
    public static async Task PlaySound(
        this SoundData? sound, MixerType soundType, bool isSingle = false, SceneObject? go = null, bool is3D = false,
        Func<bool>? playCondition = null, bool isMusic = false)
    {
        if (!sound.IsExist())
            return;
        var playing = SoundEmitters.Runtime.Where(emitter => emitter.ClipGUID == sound.asset.guid);
        // If a short sound without a position starts twice at the same moment, it is only louder.
        bool onlyGetsLouder = go == null && playCondition == null;
        if (playing.Any(emitter => isSingle || onlyGetsLouder && emitter.HasJustBegun))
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

    /// <summary>Returns how long the sound plays, in seconds. A lower pitch makes it longer.</summary>
    public static float GetSeconds(this SoundData info, AudioSource source) =>
        (float)(info.clipDuration > 0 ? info.clipDuration : source.clip.Seconds) / source.pitch;

    /// <summary>Plays a sound and, if the sound isn't repeated, silences the music until it has ended.</summary>
    static async Task PlaySpecial(SoundData? sound, bool isSingle, SceneObject? go, bool is3D, Func<bool>? playCondition)
    {
        // PlaySound may choose another take, but all takes of a sound have about the same length.
        var clip = await sound.LoadAsset();
        if (clip != null && playCondition == null)
            SoundEmitters.World?.MuteMusic(sound!.clipDuration > 0 ? (float)sound.clipDuration : clip.Seconds);
        await sound.PlaySound(MixerType.Special, isSingle, go, is3D, playCondition);
    }
}
