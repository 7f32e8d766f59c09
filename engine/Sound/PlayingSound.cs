namespace Engine;

/// <summary>A sound from its start to its end: how loud each ear hears it, and when it is over.</summary>
sealed class PlayingSound
{
    readonly SoundClip _clip;
    readonly SoundOptions _options;
    SoundStream? _stream;
    float _fade, _fadeSpeed, _played;
    Vector3 _place;

    /// <param name="clip">What to play.</param>
    /// <param name="options">How.</param>
    public PlayingSound(SoundClip clip, SoundOptions options)
    {
        _clip = clip;
        _options = options;
        Volume = options.Volume;
        Pitch = options.Pitch;
        Pan = options.Pan;
    }

    public float Volume { get; set; }
    public float Pitch { get; set; }
    public float Pan { get; set; }
    public bool HasEnded { get; private set; } = true;

    /// <summary>Begins, also once more.</summary>
    /// <param name="device">Null plays in silence.</param>
    public void Begin(SoundDevice? device)
    {
        End();
        _fade = _options.FadeIn > 0 ? 0 : 1;
        _fadeSpeed = _options.FadeIn > 0 ? 1 / _options.FadeIn : 0;
        (_played, HasEnded) = (0, false);
        if (_stream != null)
            _stream.Open();
        else
            _stream = device?.Open(_clip.Data, _options.Loops);
    }

    public void Stop(float fadeSeconds)
    {
        if (fadeSeconds > 0)
            _fadeSpeed = -Math.Max(_fade, .01f) / fadeSeconds;
        else
            End();
    }

    /// <param name="seconds">Since the last call.</param>
    /// <param name="ears">Null when nobody listens: then all is heard flat.</param>
    public void Update(float seconds, SceneObject? ears)
    {
        if (HasEnded)
            return;
        _fade = Math.Clamp(_fade + _fadeSpeed * seconds, 0, 1);
        _played += seconds * Pitch;
        bool isFadedOut = _fadeSpeed < 0 && _fade == 0;
        // Without a device the clock alone tells when a sound is over.
        bool isOver = !_options.Loops && (_stream?.IsOver ?? _played >= _clip.Seconds);
        if (isFadedOut || isOver || _clip.IsDestroyed || _options.Loops && _options.At is { IsDestroyed: true })
        {
            End();
            return;
        }
        var (left, right) = Loudness(ears);
        _stream?.Update(left, right, Pitch);
    }

    public void End()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        _stream?.Dispose();
    }

    (float Left, float Right) Loudness(SceneObject? ears)
    {
        float volume = Volume * _fade * (_options.Group?.Gain ?? 1);
        float pan = Pan;
        if (_options.At != null && ears != null && _options.Spatial > 0)
        {
            if (!_options.At.IsDestroyed)
                _place = _options.At.WorldPosition;
            var way = _place - ears.WorldPosition;
            float distance = way.Length();
            float spatial = _options.Spatial * SpatialAt(distance);
            volume *= float.Lerp(1, NearnessAt(distance), spatial);
            if (distance > .001f)
                pan += Vector3.Dot(way / distance, ears.Right) * spatial;
        }
        pan = Math.Clamp(pan, -1, 1);
        return (volume * Math.Min(1, 1 - pan), volume * Math.Min(1, 1 + pan));
    }

    float SpatialAt(float distance) =>
        _options.FlatWithin <= 0 ? 1 : Math.Clamp((distance / _options.Range.Far - _options.FlatWithin) / (1 - _options.FlatWithin), 0, 1);

    float NearnessAt(float distance)
    {
        var (near, far) = _options.Range;
        float way = far > near ? Math.Clamp((distance - near) / (far - near), 0, 1) : distance > near ? 1 : 0;
        return way >= 1 ? 0 : _options.Falloff?.At(way) ?? (1 - way) * (1 - way);
    }
}
