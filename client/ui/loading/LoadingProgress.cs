namespace Corvane.Gui;

/// <summary>Maps the steps of a loading sequence onto marks of the bar. A step that knows how far it is fills the way from the last mark to its own.</summary>
/// <param name="log">Each step is timed below it. Who made it disposes it when all has loaded.</param>
/// <param name="progress">Where the bar starts.</param>
public sealed class LoadingProgress(LabeledLog log, float progress) : ILoadingProgressSource
{
    /// <summary>Reached when the step under way ends.</summary>
    float _progress = progress;

    /// <summary>How far the mark lies above the one before it.</summary>
    float _deltaProgress = progress;

    string? _tag;
    ILoadingProgressSource? _child;

    public LoadingProgress(float progress) : this(new LabeledLog("Loading"), progress) { }

    public LabeledLog log { get; } = log;

    public float progress => _child == null ? _progress : _progress - (1 - Share(_child.progress)) * _deltaProgress;

    /// <summary>Names the step, and the step within it if there is one: <c>L.S</c>.</summary>
    public string? tag => _child?.tag is { } inner ? $"{_tag}.{inner}" : _tag;

    /// <summary>A step that needs no name.</summary>
    public void SetProgress(float mark)
    {
        _deltaProgress = mark - _progress;
        _progress = mark;
    }

    /// <param name="mark">Reached when the step ends.</param>
    /// <param name="tag">The step's name.</param>
    /// <param name="child">Tells how far the step is, if anything does.</param>
    /// <returns>Times the step: dispose it at its end.</returns>
    public LabeledLog SetProgress(float mark, string tag, ILoadingProgressSource? child)
    {
        SetProgress(mark);
        (_tag, _child) = (tag, child);
        return log.LogLabel(tag);
    }

    /// <summary>Begins a step that consists of further steps.</summary>
    /// <inheritdoc cref="SetProgress(float, string, ILoadingProgressSource?)"/>
    public LabeledLog SetProgress(float mark, string tag, out LoadingProgress nested)
    {
        var scope = SetProgress(mark, tag, child: null);
        _child = nested = new(scope, 0);
        return scope;
    }

    static float Share(float progress) => float.IsNaN(progress) ? 0 : Math.Clamp(progress, 0, 1);
}
