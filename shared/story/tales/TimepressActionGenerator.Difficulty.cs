namespace Corvane;

// The difficulties of timed actions. They determine how much time the player has for the same cost: the usual time limit is first rounded, then extended
// or shortened. Example: 100 minutes are rounded down to 90, a multiple of 30, and then shortened by an extra duration of 30 minutes. The result is 60.
public partial class TimepressActionGenerator
{
    public enum Difficulty : byte
    {
        VeryLow = 0,
        Low = 1,
        Default = 2,
        High = 3,
    }

    /// <summary>The settings of all difficulties. The game data stores the list inside this object.</summary>
    public class DifficultyWrapper
    {
        public DifficultyData[] difficulties = [];
    }

    /// <summary>The rules for the time limit at one difficulty.</summary>
    public class DifficultyData
    {
        public Difficulty difficulty = Difficulty.Default;

        /// <summary>The minimum of the final time limit.</summary>
        public Duration minDuration = Duration.Minutes(30);

        /// <summary>The time by which the rounded limit is extended or shortened, depending on <see cref="addExtraDuration"/>.</summary>
        public Duration extraDuration;

        /// <summary>Whether the usual time limit is rounded down to a multiple of <see cref="durationMultiple"/>. Otherwise, it is rounded up.</summary>
        public bool roundToFloor = true;

        /// <summary>Whether <see cref="extraDuration"/> extends the time limit. Otherwise, it shortens the limit.</summary>
        public bool addExtraDuration = true;

        /// <summary>Returns the settings of a difficulty, or null if there are none.</summary>
        public static DifficultyData? GetByName(DifficultyData[] entries, Difficulty difficulty) =>
            Array.Find(entries, entry => entry.difficulty == difficulty);

        /// <summary>Rounds a time limit to a whole number.</summary>
        /// <param name="value">The time limit, as a number of <see cref="durationMultiple"/> units.</param>
        public int RoundValue(float value) => IntMath.Truncate(roundToFloor ? MathF.Floor(value) : MathF.Ceiling(value));

        /// <summary>Returns the final time limit for a rounded one.</summary>
        public Duration AddExtraDuration(Duration duration) =>
            Duration.Max(minDuration, addExtraDuration ? duration + extraDuration : duration - extraDuration);
    }
}
