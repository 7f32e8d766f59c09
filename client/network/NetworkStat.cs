namespace Corvane.Network;

/// <summary>How large the messages of a connection are, and how long they take.</summary>
public sealed class NetworkStat
{
    public Track sendInfo { get; } = new();

    /// <summary>The time from the making of a request to its answer.</summary>
    public Track requestInfo { get; } = new();

    public void Reset()
    {
        sendInfo.Reset();
        requestInfo.Reset();
    }

    /// <summary>Sums up without keeping the samples.</summary>
    public sealed class Track
    {
        public Track() => Reset();

        public int count { get; private set; }

        /// <summary>The quickest, in milliseconds.</summary>
        public int minDt { get; private set; }

        public int maxDt { get; private set; }

        /// <summary>All sizes together.</summary>
        public float value { get; private set; }

        public float averageValue => count == 0 ? 0 : value / count;

        public void TrackValue(int milliseconds, float size)
        {
            minDt = Math.Min(minDt, milliseconds);
            maxDt = Math.Max(maxDt, milliseconds);
            value += size;
            count++;
        }

        /// <summary>Measures until it is disposed.</summary>
        public TrackScope Scope(float size) => new(this, size);

        public void Reset()
        {
            (count, value) = (0, 0);
            (minDt, maxDt) = (int.MaxValue, 0);
        }
    }

    public sealed class TrackScope(Track track, float value) : IDisposable
    {
        readonly double _time = App.Clock.Now;

        public void SetValue(float other) => value = other;

        public void Dispose() => track.TrackValue((int)Math.Round((App.Clock.Now - _time) * 1000), value);
    }
}
