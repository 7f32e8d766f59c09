namespace Corvane.Games;

public sealed partial class AirPlaneMiniGame
{
    /// <summary>Measures for analytics how smoothly a race runs, and how much memory the game uses.</summary>
    public sealed class PerformanceData
    {
        const int MbytesToBytesCoeff = 1024 * 1024;

        /// <summary>The frame rate in each second. The capacity is enough for usual races, because a running race doesn't allocate memory.</summary>
        readonly List<float> _fpsList = new(256);

        /// <summary>The number and the total duration of the frames in the current second.</summary>
        int _frames;
        float _duration;

        /// <summary>The memory that the game used at the start and at the end of the race, in MB.</summary>
        int _startMemory, _finishMemory;

        /// <summary>Values for the JSON text of the event: the memory in MB, and the median and lowest frame rates. Empty after less than a second.</summary>
        public object AnalitycsData
        {
            get
            {
                if (_fpsList.Count == 0)
                    return new { };
                float[] sorted = [.. _fpsList.Order()];
                // With an even number of entries, two are in the middle. Otherwise, both indices are the same.
                float median = (sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2;
                return new { startMemory = _startMemory, finishMemory = _finishMemory, medianFps = median, minFps = sorted[0] };
            }
        }

        static int Memory => (int)(Environment.WorkingSet / MbytesToBytesCoeff);

        /// <summary>Counts a frame. When the counted frames have lasted a second, their number is added as the frame rate of that second.</summary>
        /// <param name="seconds">The duration of the frame. However long it is, it counts as one frame of the current second.</param>
        public void MeasurePerformance(float seconds)
        {
            _frames++;
            _duration += seconds;
            if (_duration < 1)
                return;
            TrackFps(_frames);
            _frames = 0;
            _duration = 0;
        }

        /// <summary>Adds the frame rate of one second. <see cref="MeasurePerformance"/> does this automatically.</summary>
        public void TrackFps(float fps) => _fpsList.Add(fps);

        public void TrackStartMemory() => _startMemory = Memory;

        public void TrackFinishMemory() => _finishMemory = Memory;
    }
}
