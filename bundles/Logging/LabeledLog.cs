namespace Corvane;

/// <summary>Times a step of a longer task. Its line bears the path of labels that leads to it: <c>[Loading.LoadBundle]</c>.</summary>
public sealed class LabeledLog(string label, string? message = null, float threshold = 0, Color? color = null)
    : SimpleLogProfiler(string.IsNullOrEmpty(message) ? $"[{label}]" : $"[{label}] {message}", threshold, color)
{
    /// <summary>A step within this one, timed from now on. Who begins it disposes it.</summary>
    public LabeledLog LogLabel(string step, string? message = null) => new($"{label}.{step}", message, Threshold, Color);
}
