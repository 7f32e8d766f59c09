namespace Corvane;

/// <summary>One play of a sound that the code asked for.</summary>
public sealed class SoundEmitterRuntime : SoundEmitterBase
{
    readonly AudioSource _source;
    readonly double _begun = App.Sound.Time;
    ClipInfo? _clipInfo;
    bool _ownsObject;

    SoundEmitterRuntime(string clipGUID, AudioSource source) => (ClipGUID, _source) = (clipGUID, source);

    public string ClipGUID { get; }

    /// <summary>It comes from no place, and was made a moment ago. The same sound once more would only be louder.</summary>
    public bool HasJustBegun => _ownsObject && App.Sound.Time - _begun < .05;

    /// <summary>Its own: others may play on the same object.</summary>
    public AudioSource Source => _source;

    /// <summary>Prepares a sound. Null when there is nothing to hear.</summary>
    /// <param name="info">What to play.</param>
    /// <param name="output">Its volume.</param>
    /// <param name="go">Where it comes from. The sound ends with it. Null plays on an object of its own.</param>
    /// <param name="is3D">Heard only near its place.</param>
    public static async Task<SoundEmitterRuntime?> Create(SoundData info, SoundGroup output, SceneObject? go, bool is3D)
    {
        if (await info.LoadAsset() is not { } clip)
            return null;
        var source = new AudioSource
        {
            clip = clip,
            output = output,
            space = is3D ? new() { minDistance = 0, maxDistance = info.distance } : null,
            pitch = Between(info.minPitch, info.maxPitch),
        };
        var emitter = new SoundEmitterRuntime(info.asset.guid, source);
        float volume = Between(info.minVolume, info.maxVolume);
        if (info is FadeSoundData fade)
        {
            source.volume = 0;
            emitter._clipInfo = new(source, volume, fade.fadeTime);
        }
        else
            source.volume = volume;
        emitter._ownsObject = go.Alive() == null;
        // Scenes come and go under a sound that belongs to none of them.
        var place = go.Alive() ?? App.Scenes.Persistent.Add(new SceneObject($"sound {clip.Name}"));
        place.Add(source);
        place.Add(emitter);
        return emitter;
    }

    public async Task EndAfter(float seconds)
    {
        await Wait.RealSeconds(seconds);
        End();
    }

    public void End()
    {
        if (_ownsObject)
            this.DestroyObject();
        else
            this.DestroyComponent();
    }

    public override void UpdateEmitter() => _clipInfo?.Update();

    public override void Replay()
    {
        if (_clipInfo != null && Source.loop)
            Source.Play();
    }

    protected override void OnDestroy()
    {
        Source.DestroyComponent();
        base.OnDestroy();
    }
}
