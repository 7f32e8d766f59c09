namespace Engine;

/// <summary>Tweens one after another and side by side, as one tween.</summary>
public sealed class Sequence : Tween
{
    enum Place { Before, Inside, After }

    sealed class Part(Tween tween, float at)
    {
        public Tween Tween => tween;
        public float At => at;
        public float End => at + tween.Duration;
        public Place Place { get; set; }
    }

    readonly Component _owner;
    readonly List<Part> _parts = [];

    /// <summary>When parts begin and end, ascending. No step goes past one, so that all happens in its order however large the step.</summary>
    readonly List<float> _marks = [];

    float _length, _lastStart, _moment;
    int _run;

    /// <summary>Dies with its owner.</summary>
    public Sequence(Component owner) : base(owner) => _owner = owner;

    public Sequence Append(Tween tween)
    {
        _lastStart = _length;
        return Insert(_length, tween);
    }

    /// <summary>Starts together with the one appended last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Insert(float at, Tween tween)
    {
        tween.Join(this);
        var part = new Part(tween, at);
        _parts.Add(part);
        AddMark(at + tween.WaitSeconds);
        AddMark(part.End);
        _length = Math.Max(_length, part.End);
        return this;
    }

    public Sequence Call(Action action) => Append(new CallTween(_owner, action));

    public Sequence Delay(float seconds)
    {
        _length += Math.Max(0, seconds);
        return this;
    }

    internal IEnumerable<Tween> Parts => _parts.Select(part => part.Tween);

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
            MoveTo(GoesBack && _run % 2 == 1 ? 0 : _length);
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

    void MoveTo(float moment)
    {
        while (IsRunning && NextMark(moment) is { } mark)
            StepTo(mark);
        if (IsRunning)
            StepTo(moment);
    }

    /// <summary>The first mark on the way, without the ends of the way.</summary>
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
        // Going back, what came last is undone first.
        for (int i = 0; i < _parts.Count && IsRunning; i++)
        {
            var part = _parts[forward ? i : _parts.Count - 1 - i];
            if (forward ? part.Place != Place.After && moment >= part.At : part.Place != Place.Before && moment <= part.End)
                Show(part, moment);
        }
    }

    static void Show(Part part, float moment)
    {
        part.Place = moment < part.At ? Place.Before : moment >= part.End ? Place.After : Place.Inside;
        // At its end it gets the exact length: a rounding error would leave it just short, for ever.
        part.Tween.ShowAsPart(part.Place == Place.After ? part.Tween.Duration : moment - part.At);
    }

    /// <summary>Back to the beginning without any calls, for the next run.</summary>
    void Rewind()
    {
        _moment = 0;
        for (int i = _parts.Count - 1; i >= 0; i--)
        {
            var part = _parts[i];
            if (part.Place != Place.Before && part.Tween.Duration > 0)
                part.Tween.ShowAsPart(0);
            part.Place = Place.Before;
        }
    }

    void AddMark(float at)
    {
        int index = _marks.BinarySearch(at);
        if (index < 0)
            _marks.Insert(~index, at);
    }
}
