using System.Diagnostics.CodeAnalysis;
using static Corvane.SoundConfig.Mixer;

namespace Corvane;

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
    public static async Task PlaySound(
        this SoundData? sound, MixerType soundType, bool isSingle = false, SceneObject? go = null, bool is3D = false,
        Func<bool>? playCondition = null, bool isMusic = false)
    {
        if (!sound.IsExist()
            || SoundEmitters.Runtime.Any(emitter =>
                emitter.ClipGUID == sound.asset.guid && (isSingle || go == null && playCondition == null && emitter.HasJustBegun)))
            return;
        var mixer = SoundConfig.C.mixer.GetMixer(soundType);
        var output = isMusic ? mixer.MusicGroup : mixer.SoundGroup;
        if (playCondition == null)
            await sound.PlayOnce(output, go, is3D);
        else
            await sound.PlayWhile(output, playCondition, go, is3D);
    }

    public static async Task PlayOnce(this SoundData info, SoundGroup output, SceneObject? go = null, bool is3D = false)
    {
        if (await SoundEmitterRuntime.Create(info, output, go, is3D) is not { } emitter)
            return;
        emitter.Source.Play();
        emitter.EndAfter(info.GetSeconds(emitter.Source)).Forget();
    }

    public static async Task PlayWhile(this SoundData info, SoundGroup output, Func<bool> playCondition, SceneObject? go = null, bool is3D = false)
    {
        if (await SoundEmitterRuntime.Create(info, output, go, is3D) is not { } emitter)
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

    static async Task PlaySpecial(SoundData? sound, bool isSingle, SceneObject? go, bool is3D, Func<bool>? playCondition)
    {
        if (await sound.LoadAsset() is { } clip && playCondition == null)
            SoundEmitters.World?.MuteMusic(sound!.clipDuration > 0 ? (float)sound.clipDuration : clip.Seconds);
        await sound.PlaySound(MixerType.Special, isSingle, go, is3D, playCondition);
    }
}
