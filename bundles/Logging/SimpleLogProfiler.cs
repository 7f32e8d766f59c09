using System.Globalization;

namespace Corvane;

/// <summary>Measures the time from its creation to its disposal and logs it.</summary>
/// <param name="message">The name of what is measured.</param>
/// <param name="threshold">The time in seconds above which the result is logged. With 0 or less, it is always logged.</param>
/// <param name="color">The colour of the log line in the developer panels, or null.</param>
public class SimpleLogProfiler(string message, float threshold = 0, Color? color = null) : IDisposable
{
    string _message = message;
    DateTimeOffset _startTime = Time.GetLocalNow();
    long _start = Time.GetTimestamp();

    /// <summary>The clock for measuring. Tests replace it with their own.</summary>
    internal static TimeProvider Time { get; set; } = TimeProvider.System;

    protected float Threshold => threshold;

    protected Color? Color => color;

    public static SimpleLogProfiler Use(string message, float threshold = 0, Color? color = null) => new(message, threshold, color);

    /// <summary>Starts a new measurement with another message.</summary>
    public void Start(string message) => (_message, _startTime, _start) = (message, Time.GetLocalNow(), Time.GetTimestamp());

    public void End(string message)
    {
        double seconds = Time.GetElapsedTime(_start).TotalSeconds;
        if (threshold > 0 && seconds <= threshold)
            return;
        string line = string.Create(CultureInfo.InvariantCulture, $"<<<< {message}: {seconds:F3} sec; start {_startTime:o}");
        Log.Info(color is { } shown ? $"<color=#{shown.ToHex()}>{line}</color>" : line);
    }

    public virtual void Dispose()
    {
        End(_message);
        GC.SuppressFinalize(this);
    }
}
