namespace Engine;

/// <summary>Combines several tweens into one. They run one after another or at the same time.</summary>
public sealed class Sequence : Tween
{
    readonly Component _owner;
    readonly List<Part> _parts = [];

    /// <summary>The times within a run at which a part begins to change something or ends, ascending.</summary>
    /// <remarks>A long frame is divided at these times, so that everything happens in order.</remarks>
    readonly List<float> _marks = [];

    /// <summary>The duration of one run, with all parts and pauses that were added until now.</summary>
    float _length;

    /// <summary>When the tween that was appended last starts. <see cref="Join"/> uses the same time.</summary>
    float _lastStart;

    /// <summary>The current time within the run, in seconds.</summary>
    float _moment;

    /// <summary>The index of the current run. A sequence that runs back and forth goes backwards in its odd runs.</summary>
    int _run;

    /// <summary>Creates an empty sequence, which is killed if its owner is destroyed.</summary>
    public Sequence(Component owner) : base(owner) => _owner = owner;

    /// <summary>Adds a tween that starts when everything before it has ended.</summary>
    public Sequence Append(Tween tween)
    {
        _lastStart = _length;
        return Insert(_length, tween);
    }

    /// <summary>Adds a tween that starts at the same time as the one that was appended last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    /// <summary>Adds a tween that starts at a certain time, in seconds from the start of the sequence.</summary>
    public Sequence Insert(float at, Tween tween)
    {
        // From now on, the tween doesn't run by itself: this sequence moves it.
        tween.Join(this);
        var part = new Part(tween, at);
        _parts.Add(part);
        // If the tween has a delay of its own, it changes nothing before that has passed.
        AddMark(at + tween.WaitSeconds);
        AddMark(part.End);
        _length = Math.Max(_length, part.End);
        return this;
    }

    /// <summary>Adds a call of a method when everything before it has ended.</summary>
    public Sequence Call(Action action) => Append(new CallTween(_owner, action));

    /// <summary>Adds a pause. A following <see cref="Join"/> still refers to the tween before the pause.</summary>
    public Sequence Delay(float seconds)
    {
        _length += Math.Max(0, seconds);
        return this;
    }

    internal IEnumerable<Tween> Parts => _parts.Select(part => part.Tween);

    /// <summary>Stops the parts for a property that another tween now changes. Kills the sequence if all parts with a duration were stopped this way.</summary>
    internal override void Drop(PropertyKey key)
    {
        foreach (var part in _parts)
            part.Tween.Drop(key);
        if (_parts.TrueForAll(part => part.Tween.IsDropped || part.Tween.Duration == 0))
            Kill();
    }

    private protected override float RunSeconds => _length;

    private protected override void Run(int run, float moment)
    {
        // Ends all runs before the given one, so that no part is skipped.
        for (; _run < run; _run++)
        {
            bool isBackwards = GoesBack && _run % 2 == 1;
            MoveTo(isBackwards ? 0 : _length);
            // Otherwise, the next run continues from here in the other direction.
            if (!GoesBack)
                Rewind();
        }
        MoveTo(moment);
    }

    private protected override void Finish(bool completed)
    {
        foreach (var part in _parts)
            part.Tween.Kill();
        base.Finish(completed);
    }

    /// <summary>Moves all parts to a time, in steps from one mark to the next.</summary>
    void MoveTo(float moment)
    {
        while (IsRunning && NextMark(moment) is { } mark)
            StepTo(mark);
        if (IsRunning)
            StepTo(moment);
    }

    /// <summary>Returns the next mark on the way from the current time to <paramref name="moment"/>, in either direction. Null if there is none.</summary>
    float? NextMark(float moment)
    {
        bool forward = moment >= _moment;
        float low = Math.Min(moment, _moment), high = Math.Max(moment, _moment);
        for (int i = 0; i < _marks.Count; i++)
        {
            float mark = _marks[forward ? i : _marks.Count - 1 - i];
            if (mark > low && mark < high)
                return mark;
        }
        return null;
    }

    void StepTo(float moment)
    {
        bool forward = moment >= _moment;
        _moment = moment;
        // When the sequence runs backwards, its last part comes first.
        for (int i = 0; i < _parts.Count && IsRunning; i++)
            _parts[forward ? i : _parts.Count - 1 - i].MoveTo(moment, forward);
    }

    /// <summary>Resets all parts to their start for the next run.</summary>
    void Rewind()
    {
        _moment = 0;
        for (int i = _parts.Count - 1; i >= 0; i--)
            _parts[i].Rewind();
    }

    void AddMark(float at)
    {
        int index = _marks.BinarySearch(at);
        if (index < 0)
            _marks.Insert(~index, at);
    }

    /// <summary>A tween in the sequence.</summary>
    /// <param name="tween">The tween.</param>
    /// <param name="at">When it starts, in seconds from the start of a run.</param>
    sealed class Part(Tween tween, float at)
    {
        enum Phase { Before, Inside, After }

        /// <summary>Where the sequence is, relative to this part. Once it has left the part, the tween isn't moved until the sequence comes back.</summary>
        Phase _phase;

        public Tween Tween => tween;
        public float End => at + tween.Duration;

        /// <summary>Moves the tween to a time of the sequence, if the sequence has reached this part and hasn't left it yet.</summary>
        public void MoveTo(float moment, bool forward)
        {
            bool isReached = forward
                ? moment >= at && _phase != Phase.After
                : moment <= End && _phase != Phase.Before;
            if (!isReached)
                return;
            _phase = moment < at ? Phase.Before : moment >= End ? Phase.After : Phase.Inside;
            // At the end, the tween gets its exact duration. With a rounding error it would stop just before its end and never finish.
            tween.ShowAsPart(_phase == Phase.After ? tween.Duration : moment - at);
        }

        /// <summary>Resets the tween to its start, but doesn't call the method of a <see cref="CallTween"/>, whose duration is 0.</summary>
        public void Rewind()
        {
            if (_phase != Phase.Before && tween.Duration > 0)
                tween.ShowAsPart(0);
            _phase = Phase.Before;
        }
    }
}
