namespace Corvane.Network;

/// <summary>Measures the sizes of a connection's messages, and how long requests take.</summary>
public sealed class NetworkStat
{
    /// <summary>The time for handing over a message to the network, and its size.</summary>
    public Track sendInfo { get; } = new();

    /// <summary>The time from creating a request's message to receiving the response, and the size of the response.</summary>
    public Track requestInfo { get; } = new();

    /// <summary>Deletes all values. Called after each performance report, about once a minute.</summary>
    public void Reset()
    {
        sendInfo.Reset();
        requestInfo.Reset();
    }

    /// <summary>Collects measurements without storing each of them: only their number, sum, minimum and maximum.</summary>
    public sealed class Track
    {
        public Track() => Reset();

        public int count { get; private set; }

        /// <summary>The shortest measured time, in milliseconds. <see cref="int.MaxValue"/> before the first measurement.</summary>
        public int minDt { get; private set; }

        public int maxDt { get; private set; }

        /// <summary>The sum of all sizes, in bytes.</summary>
        public float value { get; private set; }

        public float averageValue => count == 0 ? 0 : value / count;

        public void TrackValue(int milliseconds, float bytes)
        {
            minDt = Math.Min(minDt, milliseconds);
            maxDt = Math.Max(maxDt, milliseconds);
            value += bytes;
            count++;
        }

        /// <summary>Starts a measurement, which ends when the result is disposed.</summary>
        public TrackScope Scope(float bytes) => new(this, bytes);

        public void Reset()
        {
            count = 0;
            value = 0;
            minDt = int.MaxValue;
            maxDt = 0;
        }
    }

    public sealed class TrackScope(Track track, float bytes) : IDisposable
    {
        readonly double _time = App.Clock.Now;

        /// <summary>Sets the size of the message, if it wasn't known at the start.</summary>
        public void SetValue(float value) => bytes = value;

        public void Dispose() => track.TrackValue((int)Math.Round((App.Clock.Now - _time) * 1000), bytes);
    }
}
