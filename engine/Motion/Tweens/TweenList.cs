namespace Engine;

/// <summary>All running tweens.</summary>
sealed class TweenList
{
    /// <summary>Code that awaits jumps in an endless loop must not hold the frame.</summary>
    const int MostRounds = 10;

    readonly List<Tween> _tweens = [];
    readonly Dictionary<PropertyKey, Tween> _holders = [];
    int _started;

    public void Add(Tween tween) => _tweens.Add(tween);

    /// <summary>Once a frame. Time counts from the frame in which a tween was made.</summary>
    public void Step(Clock clock)
    {
        int kept = 0, count = _tweens.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = _tweens[i];
            if (tween.Sequence != null)
                continue;
            float delta = tween.BornIn == clock.Frame ? 0 : tween.IsInRealTime ? clock.SteadyDelta : clock.Delta;
            Advance(tween, delta);
            if (tween.IsRunning)
                _tweens[kept++] = tween;
        }
        _tweens.RemoveRange(kept, count - kept);
        _started = kept;
    }

    /// <summary>Starts those made since <see cref="Step"/>, so that they show in the frame in which they were made.</summary>
    public void StartNew()
    {
        for (int round = 0; round < MostRounds && _started < _tweens.Count; round++)
            for (int count = _tweens.Count; _started < count; _started++)
                if (_tweens[_started].Sequence == null)
                    Advance(_tweens[_started], 0);
    }

    /// <summary>The tween changes the property from now on.</summary>
    /// <returns>The one that did so until now, which has ended.</returns>
    public Tween? Hold(PropertyKey key, Tween tween)
    {
        var root = RootOf(tween);
        _holders.TryGetValue(key, out var before);
        if (before == root)
            return null;
        _holders[key] = root;
        before?.Drop(key);
        return before;
    }

    /// <summary>The latest one that changes the property, or will when its wait is over.</summary>
    public Tween? Find(PropertyKey key) => _tweens.FindLast(tween => tween.IsRunning && tween.Key == key);

    /// <summary>A tween that is no part of another has ended.</summary>
    public void Release(Tween root) => Release(root, root);

    void Release(Tween tween, Tween root)
    {
        if (tween.Key is { } key && _holders.GetValueOrDefault(key) == root)
            _holders.Remove(key);
        if (tween is Sequence sequence)
            foreach (var part in sequence.Parts)
                Release(part, root);
    }

    public void EndAll(SceneObject owner, bool complete)
    {
        // Callbacks may start others, which are left alone.
        for (int i = 0, count = _tweens.Count; i < count; i++)
        {
            var tween = _tweens[i];
            if (tween.Sequence != null || !tween.IsRunning || tween.OwnerObject != owner)
                continue;
            if (complete)
                tween.Complete();
            else
                tween.Kill();
        }
    }

    static void Advance(Tween tween, float delta)
    {
        if (!tween.IsRunning)
            return;
        if (tween.IsOwnerGone)
            tween.Kill();
        else if (!tween.IsPaused)
            tween.GoTo(tween.Time + delta);
    }

    static Tween RootOf(Tween tween)
    {
        while (tween.Sequence != null)
            tween = tween.Sequence;
        return tween;
    }
}
