namespace Corvane;

/// <summary>Logs how long a step of a longer task takes. Each line names the step and all steps that contain it, such as <c>[Loading.LoadBundle]</c>.</summary>
public sealed class LabeledLog(string label, string? message = null, float threshold = 0, Color? color = null)
    : SimpleLogProfiler(string.IsNullOrEmpty(message) ? $"[{label}]" : $"[{label}] {message}", threshold, color)
{
    /// <summary>Starts to measure one part of the step that this log measures. Dispose the returned log when that part ends.</summary>
    public LabeledLog LogLabel(string step, string? message = null) => new($"{label}.{step}", message, Threshold, Color);
}
