namespace Corvane.Gui;

/// <summary>Combines the progress of several loading steps into one value from 0 to 1.</summary>
/// <param name="log">Measures the duration of each step. The caller must dispose it when loading has finished.</param>
/// <param name="progress">The initial progress, from 0 to 1.</param>
public sealed class LoadingProgress(LabeledLog log, float progress) : ILoadingProgressSource
{
    /// <summary>The progress at the end of the current step.</summary>
    float _progress = progress;

    /// <summary>How much the current step contributes to the progress.</summary>
    float _deltaProgress;

    string? _tag;
    ILoadingProgressSource? _child;

    public LoadingProgress(float progress) : this(new LabeledLog("Loading"), progress) { }

    public LabeledLog log { get; } = log;

    public float progress => _child == null ? _progress : _progress - (1 - ToShare(_child.progress)) * _deltaProgress;

    /// <summary>The name of the current step. If it consists of smaller steps, the name of the current one follows: <c>Step.SmallerStep</c>.</summary>
    public string? tag => _child?.tag is { } inner ? $"{_tag}.{inner}" : _tag;

    /// <summary>Sets the progress, from 0 to 1, for loading without named steps. A current step keeps its name and its child.</summary>
    public void SetProgress(float mark)
    {
        _deltaProgress = mark - _progress;
        _progress = mark;
    }

    /// <summary>Starts a step.</summary>
    /// <param name="mark">The progress at the end of the step, from 0 to 1.</param>
    /// <param name="child">Reports the progress within the step. Null if nothing does: the step then counts as complete from its start.</param>
    /// <returns>Measures the duration of the step. Dispose it when the step ends.</returns>
    public LabeledLog SetProgress(float mark, string tag, ILoadingProgressSource? child)
    {
        SetProgress(mark);
        _tag = tag;
        _child = child;
        return log.LogLabel(tag);
    }

    /// <summary>Starts a step that consists of smaller steps.</summary>
    /// <inheritdoc cref="SetProgress(float, string, ILoadingProgressSource?)"/>
    public LabeledLog SetProgress(float mark, string tag, out LoadingProgress nested)
    {
        var scope = SetProgress(mark, tag, child: null);
        _child = nested = new(scope, 0);
        return scope;
    }

    static float ToShare(float progress) => float.IsNaN(progress) ? 0 : Math.Clamp(progress, 0, 1);
}
