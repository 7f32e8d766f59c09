using System.Globalization;

namespace Corvane;

/// <summary>Tells the log how long something took, if it took longer than its threshold. Each disposal writes a line.</summary>
/// <param name="message">What is timed.</param>
/// <param name="threshold">In seconds; 0 or less tells always.</param>
/// <param name="color">Of the line in the developers' panels.</param>
public class SimpleLogProfiler(string message, float threshold = 0, Color? color = null) : IDisposable
{
    string _message = message;
    DateTimeOffset _startTime = Time.GetLocalNow();
    long _start = Time.GetTimestamp();

    /// <summary>Tests put their own clock here.</summary>
    internal static TimeProvider Time { get; set; } = TimeProvider.System;

    protected float Threshold => threshold;

    protected Color? Color => color;

    public static SimpleLogProfiler Use(string message, float threshold = 0, Color? color = null) => new(message, threshold, color);

    /// <summary>Begins anew.</summary>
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
