namespace Engine;

/// <summary>Runs all tweens.</summary>
sealed class TweenList
{
    /// <summary>The maximum number of rounds per frame in which new tweens start, since a loop that awaits tweens without duration could be endless.</summary>
    const int MostRounds = 10;

    readonly List<Tween> _tweens = [];
    readonly Dictionary<PropertyKey, Tween> _holders = [];
    int _started;

    public void Add(Tween tween) => _tweens.Add(tween);

    /// <summary>Advances all tweens by one frame. For tweens that were created in this frame, no time has passed yet.</summary>
    public void Step(Clock clock)
    {
        int kept = 0, count = _tweens.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = _tweens[i];
            if (tween.Sequence != null)
                continue;
            float delta = tween.CreatedInFrame == clock.Frame ? 0 : tween.IsInRealTime ? clock.SteadyDelta : clock.Delta;
            Advance(tween, delta);
            if (tween.IsRunning)
                _tweens[kept++] = tween;
        }
        _tweens.RemoveRange(kept, count - kept);
        _started = kept;
    }

    /// <summary>Starts the tweens that were created during or after <see cref="Step"/>, so that they have an effect before this frame is drawn.</summary>
    public void StartNew()
    {
        for (int round = 0; round < MostRounds && _started < _tweens.Count; round++)
            for (int count = _tweens.Count; _started < count; _started++)
                if (_tweens[_started].Sequence == null)
                    Advance(_tweens[_started], 0);
    }

    /// <summary>Registers a tween as the one that changes a property, and ends the tween that changed the property until now.</summary>
    /// <returns>The tween or sequence that changed the property until now, or null.</returns>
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

    /// <summary>Returns the newest tween that changes a property, or null. Includes delayed tweens, but not the parts of running sequences.</summary>
    public Tween? Find(PropertyKey key) => _tweens.FindLast(tween => tween.IsRunning && tween.Key == key);

    /// <summary>Unregisters an ended tween from its property, and an ended sequence from the properties of all its parts.</summary>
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
        // The count is read before the loop, because callbacks may start new tweens, which must not be ended.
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
