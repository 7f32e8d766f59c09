using System.Diagnostics.CodeAnalysis;

namespace Corvane;

// Finds, loads and plays the clips of sounds. Many sounds have several slightly different ones, the takes.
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

    /// <summary>Returns the names of the sound's clips, such as <c>tap</c>, <c>tap-2</c> and <c>tap-3</c>.</summary>
    public static IEnumerable<string> Takes(this SoundData? sound)
    {
        if (!sound.IsExist())
            yield break;
        string name = sound.asset.guid;
        yield return name;
        for (int take = 2; App.Assets.Has($"{name}-{take}"); take++)
            yield return $"{name}-{take}";
    }

    /// <summary>Returns how long the sound plays, in seconds. A lower pitch makes it longer.</summary>
    public static float GetSeconds(this SoundData sound, AudioSource source) => sound.GetLength(source.clip) / source.pitch;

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

    /// <summary>Returns how long the sound plays at its normal pitch, in seconds.</summary>
    static float GetLength(this SoundData sound, SoundClip clip) => sound.clipDuration > 0 ? (float)sound.clipDuration : clip.Seconds;
}
