namespace Engine;

/// <summary>A sound that is being played. Computes how loud each ear hears it, and notices when it has ended.</summary>
sealed class PlayingSound
{
    /// <summary>The time in which a loop fades out after its object was destroyed, in seconds.</summary>
    const float LoopEnd = .3f;

    /// <summary>The longest step of a fade, in seconds. A slow frame, for example while a scene loads, would otherwise end the sound abruptly.</summary>
    const float LongestStep = .1f;

    readonly SoundClip _clip;
    readonly SoundOptions _options;
    readonly SoundStream _stream;

    /// <summary>The volume of the fade, from 0 to 1, and its change per second. The speed is negative while the sound fades out.</summary>
    float _fade, _fadeSpeed;

    /// <summary>The position in the clip, in seconds. Not exact while the stream is open: then only the stream knows the position.</summary>
    float _played;

    /// <summary>The effect of the sound's position. It stays the same after the object was destroyed.</summary>
    PositionEffect _positionEffect = new(Nearness: 1, Pan: 0);

    /// <param name="clip">The sound to play.</param>
    /// <param name="options">How to play it.</param>
    public PlayingSound(SoundClip clip, SoundOptions options)
    {
        _clip = clip;
        _options = options;
        _stream = new(clip.Data, options.Loops);
        Volume = options.Volume;
        Pitch = options.Pitch;
        Pan = options.Pan;
    }

    public float Volume { get; set; }
    public float Pitch { get; set; }
    public float Pan { get; set; }

    /// <summary>Whether the sound is over. Also true before <see cref="Begin"/>.</summary>
    public bool HasEnded { get; private set; } = true;

    /// <summary>Whether a device is playing the sound. If there is no device or too many other sounds are louder, the sound continues silently.</summary>
    public bool IsHeard => _stream.IsOpen;

    /// <summary>The volume for each ear.</summary>
    public (float Left, float Right) Ears { get; private set; }

    /// <summary>The volume for the ear that hears the sound better.</summary>
    public float Loudness => Math.Max(Ears.Left, Ears.Right);

    /// <summary>Whether the sound is fading out, after which it ends.</summary>
    bool IsEnding => _fadeSpeed < 0;

    /// <summary>Starts the sound from its beginning, even if it is already playing.</summary>
    public void Begin()
    {
        End();
        _fade = _options.FadeIn > 0 ? 0 : 1;
        _fadeSpeed = _options.FadeIn > 0 ? 1 / _options.FadeIn : 0;
        _played = 0;
        HasEnded = false;
    }

    /// <summary>Fades the sound out, or ends it at once.</summary>
    public void Stop(float fadeSeconds)
    {
        // The speed must not be 0, even if the sound is silent, because IsEnding depends on it.
        if (fadeSeconds > 0)
            _fadeSpeed = -Math.Max(_fade, .01f) / fadeSeconds;
        else
            End();
    }

    /// <summary>Updates the volume, and ends the sound if it is over.</summary>
    /// <param name="seconds">The time since the last call.</param>
    /// <param name="listener">The object from whose position the player hears the sound. If null, the effect of the sound's position stays the same.</param>
    public void Update(float seconds, SceneObject? listener)
    {
        if (HasEnded)
            return;
        _fade = Math.Clamp(_fade + _fadeSpeed * Math.Min(seconds, LongestStep), 0, 1);
        _played += seconds * Pitch;
        if (_options is { Loops: true, At.IsDestroyed: true } && !IsEnding)
            Stop(LoopEnd);
        bool isFadedOut = IsEnding && _fade == 0;
        if (_options.Loops && _clip.Seconds > 0)
            _played %= _clip.Seconds;
        // While the sound isn't heard, only the elapsed time tells when it is over.
        bool isOver = !_options.Loops && (IsHeard ? _stream.IsOver : _played >= _clip.Seconds);
        if (isFadedOut || isOver || _clip.IsDestroyed)
        {
            End();
            return;
        }
        if (_options is { At: { IsDestroyed: false } at, Spatial: > 0 } && listener != null)
            _positionEffect = PositionEffect.Compute(_options, at.WorldPosition - listener.WorldPosition, listener.Right);
        Ears = Mix();
    }

    /// <summary>Returns the volume for each ear, which depends on the fade, the sound's group and its position.</summary>
    (float Left, float Right) Mix()
    {
        float volume = Volume * _fade * (_options.Group?.Gain ?? 1) * _positionEffect.Nearness;
        float pan = Math.Clamp(Pan + _positionEffect.Pan, -1, 1);
        return (volume * Math.Min(1, 1 - pan), volume * Math.Min(1, 1 + pan));
    }

    /// <summary>Plays the sound on a device, or lets it continue silently.</summary>
    /// <param name="device">The device, or null for silence.</param>
    public void PlayOn(SoundDevice? device)
    {
        if (HasEnded)
            return;
        if (device == null)
            Silence();
        else if (IsHeard)
            _stream.Update(Ears.Left, Ears.Right, Pitch);
        else
            _stream.Open(device, _played, Ears.Left, Ears.Right, Pitch);
    }

    public void End()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        Silence();
    }

    void Silence()
    {
        if (IsHeard)
            _played = _stream.Close();
    }
}

/// <summary>The effect of a sound's position on its volume and balance.</summary>
/// <param name="Nearness">The factor for the volume, from 0 to 1.</param>
/// <param name="Pan">The change of the balance, from -1 (only left) to 1 (only right).</param>
readonly record struct PositionEffect(float Nearness, float Pan)
{
    /// <param name="options">The options of the sound, which say how much the position matters.</param>
    /// <param name="offset">The position of the sound relative to the listener.</param>
    /// <param name="right">The direction of the listener's right ear.</param>
    public static PositionEffect Compute(SoundOptions options, Vector3 offset, Vector3 right)
    {
        float distance = offset.Length();
        float strength = options.Spatial * StrengthAt(distance, options);
        float side = distance > .001f ? Vector3.Dot(offset / distance, right) : 0;
        return new(float.Lerp(1, NearnessAt(distance, options), strength), side * strength);
    }

    /// <summary>Returns how much the position matters, from 0 to 1. It doesn't matter up to the fraction <c>FlatWithin</c> of <c>Range.Far</c>.</summary>
    static float StrengthAt(float distance, SoundOptions options)
    {
        float flat = options.FlatWithin;
        return flat <= 0 ? 1 : Math.Clamp((distance / options.Range.Far - flat) / (1 - flat), 0, 1);
    }

    /// <summary>Returns the volume at a distance, from 0 to 1.</summary>
    static float NearnessAt(float distance, SoundOptions options)
    {
        var (near, far) = options.Range;
        if (distance <= near)
            return NearnessAfter(0);
        return distance >= far ? 0 : NearnessAfter((distance - near) / (far - near));

        float NearnessAfter(float fade) => options.Falloff?.At(fade) ?? (1 - fade) * (1 - fade);
    }
}
