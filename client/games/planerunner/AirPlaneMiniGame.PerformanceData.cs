namespace Corvane.Games;

public sealed partial class AirPlaneMiniGame
{
    /// <summary>Measures for analytics how smoothly a race runs, and how much memory the game uses.</summary>
    public sealed class PerformanceData
    {
        const float MbytesToBytesCoeff = 1048576;

        /// <summary>The number of frames in each second. The capacity is enough for usual races, so that the list needn't grow during the flight.</summary>
        readonly List<float> _fpsList = new(256);

        /// <summary>The frames since the last entry of the list, and their duration in seconds.</summary>
        int _frames;
        float _duration;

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

        /// <summary>Counts a frame. Each second ends with a whole frame, so a freeze of several seconds counts as one second with few frames.</summary>
        /// <param name="seconds">The duration of the frame.</param>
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

        public void TrackFps(float fps) => _fpsList.Add(fps);

        public void TrackStartMemory() => _startMemory = Memory;

        public void TrackFinishMemory() => _finishMemory = Memory;
    }
}
