namespace Corvane;

/// <summary>A sound that was started by code, for example with <see cref="SoundDescriptionEx.PlayOnceInUI"/>. It exists while the sound plays.</summary>
public sealed class SoundEmitterRuntime : SoundEmitterBase
{
    /// <summary>The maximum time between two starts of a sound that make the second one quieter, in seconds.</summary>
    const float Repetition = 1;

    /// <summary>The lowest volume of a quick repetition, as a fraction of the normal volume.</summary>
    const float QuietestRepetition = .25f;

    readonly double _begun = App.Sound.Time;

    /// <summary>Whether the sound has an object of its own, because it comes from no other one. It then has no position.</summary>
    readonly bool _ownsObject;

    /// <summary>Fades the sound in. Null for sounds that begin with their full volume.</summary>
    readonly ClipInfo? _fade;

    SoundEmitterRuntime(SoundData info, AudioSource source, bool ownsObject)
    {
        ClipGUID = info.asset.guid;
        Source = source;
        _ownsObject = ownsObject;
        if (info is FadeSoundData fading)
        {
            float volume = source.volume;
            source.volume = 0;
            _fade = new(source, volume, fading.fadeTime);
        }
    }

    public string ClipGUID { get; }

    /// <summary>Whether the sound has no position and started only a moment ago. Playing the same sound again would only make it louder.</summary>
    public bool HasJustBegun => _ownsObject && Age < .05f;

    /// <summary>The source that plays the sound. It belongs to this component alone, even if other sounds play on the same object.</summary>
    public AudioSource Source { get; }

    /// <summary>The time since the start of the sound, in seconds.</summary>
    double Age => App.Sound.Time - _begun;

    /// <summary>Loads a sound. The caller must immediately start the <see cref="Source"/>, and end the sound later. Returns null if it has no clip.</summary>
    /// <param name="output">The volume group to which the sound belongs.</param>
    /// <param name="go">The object from which the sound comes. The sound fades out when it is destroyed. Null creates a separate object.</param>
    /// <param name="is3D">Whether the sound can be heard only near the object.</param>
    public static async Task<SoundEmitterRuntime?> Create(SoundData info, SoundGroup output, SceneObject? go, bool is3D)
    {
        var clip = await info.LoadAsset();
        if (clip == null)
            return null;
        var source = new AudioSource
        {
            clip = clip,
            output = output,
            space = is3D ? new() { minDistance = 0, maxDistance = info.distance } : null,
            pitch = Between(info.minPitch, info.maxPitch),
            volume = Between(info.minVolume, info.maxVolume),
        };
        if (go == null)
            source.volume *= GetRepetitionVolume(info.asset.guid);
        // The object may have been destroyed while the clip was loading.
        var owner = go.Alive();
        var emitter = new SoundEmitterRuntime(info, source, ownsObject: owner == null);
        // Sounds without an object continue when the scene changes.
        owner ??= App.Scenes.Persistent.Add(new SceneObject($"sound {clip.Name}"));
        owner.Add(source);
        owner.Add(emitter);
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

    public override void UpdateEmitter() => _fade?.Update();

    /// <summary>Starts the sound again if it is a loop that fades in, such as an engine. Does nothing for other sounds.</summary>
    public override void Replay()
    {
        if (_fade != null && Source.loop)
            Source.Play();
    }

    protected override void OnDestroy()
    {
        Source.DestroyComponent();
        base.OnDestroy();
    }

    /// <summary>Returns the volume of a sound that may repeat others, as a fraction of its normal volume.</summary>
    /// <remarks>Each quick repetition is quieter than the one before. Otherwise, a large harvest would be louder than any fanfare.</remarks>
    static float GetRepetitionVolume(string clipGUID)
    {
        int before = SoundEmitters.Runtime.Count(other => other.ClipGUID == clipGUID && other._ownsObject && other.Age < Repetition);
        return MathF.Max(1f / (1 + before), QuietestRepetition);
    }
}
