namespace Corvane;

// The difficulties of timed actions. They determine how much time the player has for the same cost.
public partial class TimepressActionGenerator
{
    public enum Difficulty : byte
    {
        VeryLow = 0,
        Low = 1,
        Default = 2,
        High = 3,
    }

    public class DifficultyWrapper
    {
        public DifficultyData[] difficulties = [];
    }

    /// <summary>The rules for the time limit at one difficulty.</summary>
    public class DifficultyData
    {
        public Difficulty difficulty = Difficulty.Default;

        /// <summary>The minimum time limit, including <see cref="extraDuration"/>.</summary>
        public Duration minDuration = Duration.Minutes(30);

        /// <summary>The difference to the usual time limit. Makes the action easier or harder, depending on <see cref="addExtraDuration"/>.</summary>
        public Duration extraDuration;

        /// <summary>Whether the time limit is rounded down to the next <see cref="durationMultiple"/>. Otherwise, it is rounded up.</summary>
        public bool roundToFloor = true;

        /// <summary>Whether <see cref="extraDuration"/> is added to the time limit. Otherwise, it is subtracted.</summary>
        public bool addExtraDuration = true;

        public static DifficultyData? GetByName(DifficultyData[] entries, Difficulty difficulty) =>
            Array.Find(entries, entry => entry.difficulty == difficulty);

        public int RoundValue(float value) => IntMath.Truncate(roundToFloor ? MathF.Floor(value) : MathF.Ceiling(value));

        public Duration AddExtraDuration(Duration duration) =>
            Duration.Max(minDuration, addExtraDuration ? duration + extraDuration : duration - extraDuration);
    }
}
