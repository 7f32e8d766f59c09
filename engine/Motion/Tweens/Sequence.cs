namespace Engine;

/// <summary>Combines several tweens into one. They run one after another or at the same time.</summary>
public sealed class Sequence : Tween
{
    enum Phase { Before, Inside, After }

    sealed class Part(Tween tween, float at)
    {
        public Tween Tween => tween;
        public float At => at;
        public float End => at + tween.Duration;
        public Phase Phase { get; set; }
    }

    readonly Component _owner;
    readonly List<Part> _parts = [];

    /// <summary>The start and end times of all parts, ascending. A long frame is divided at these times, so that everything happens in order.</summary>
    readonly List<float> _marks = [];

    /// <summary>The duration of one run so far, and the start of the tween that was appended last.</summary>
    float _length, _lastStart;

    /// <summary>The current time within the run, in seconds from the start of the first part.</summary>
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
        AddMark(at + tween.WaitSeconds);
        AddMark(part.End);
        _length = Math.Max(_length, part.End);
        return this;
    }

    public Sequence Call(Action action) => Append(new CallTween(_owner, action));

    /// <summary>Adds a pause. A following <see cref="Join"/> still refers to the tween before the pause.</summary>
    public Sequence Delay(float seconds)
    {
        _length += Math.Max(0, seconds);
        return this;
    }

    internal IEnumerable<Tween> Parts => _parts.Select(part => part.Tween);

    /// <summary>Stops all parts that change a property, because another tween now changes it. Ends the sequence if nothing is left to do.</summary>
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

    /// <summary>Returns the next time at which a part starts or ends, between the current time and <paramref name="moment"/>. Null if there is none.</summary>
    float? NextMark(float moment)
    {
        if (moment > _moment)
        {
            foreach (float mark in _marks)
                if (mark > _moment)
                    return mark < moment ? mark : null;
        }
        else
            for (int i = _marks.Count - 1; i >= 0; i--)
                if (_marks[i] < _moment)
                    return _marks[i] > moment ? _marks[i] : null;
        return null;
    }

    void StepTo(float moment)
    {
        bool forward = moment >= _moment;
        _moment = moment;
        // When the sequence runs backwards, its last part comes first.
        for (int i = 0; i < _parts.Count && IsRunning; i++)
        {
            var part = _parts[forward ? i : _parts.Count - 1 - i];
            bool isReached = forward
                ? moment >= part.At && part.Phase != Phase.After
                : moment <= part.End && part.Phase != Phase.Before;
            if (isReached)
                Show(part, moment);
        }
    }

    static void Show(Part part, float moment)
    {
        part.Phase = moment < part.At ? Phase.Before : moment >= part.End ? Phase.After : Phase.Inside;
        // At the end, the part gets its exact duration. With a rounding error it would stop just before its end and never finish.
        part.Tween.ShowAsPart(part.Phase == Phase.After ? part.Tween.Duration : moment - part.At);
    }

    /// <summary>Resets all parts to their start for the next run, but doesn't call the methods of <see cref="CallTween"/>s.</summary>
    void Rewind()
    {
        _moment = 0;
        for (int i = _parts.Count - 1; i >= 0; i--)
        {
            var part = _parts[i];
            if (part.Phase != Phase.Before && part.Tween.Duration > 0)
                part.Tween.ShowAsPart(0);
            part.Phase = Phase.Before;
        }
    }

    void AddMark(float at)
    {
        int index = _marks.BinarySearch(at);
        if (index < 0)
            _marks.Insert(~index, at);
    }
}
