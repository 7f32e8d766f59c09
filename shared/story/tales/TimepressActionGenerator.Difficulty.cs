namespace Corvane;

// The difficulties of timed actions. They determine how much time the player has for the same cost. GenerateDuration, in TimepressActionGenerator.cs,
// calculates the usual time limit and adapts it in two steps:
// 1. It rounds the limit to a multiple of durationMultiple, for example from 100 minutes down to 90. RoundValue decides the direction.
// 2. AddExtraDuration extends or shortens the limit, for example from 90 minutes to 60, and applies the minimum.
public partial class TimepressActionGenerator
{
    /// <summary>How scarce the time is. In the content, <see cref="VeryLow"/> has the highest minimum time limit, and <see cref="High"/> the lowest.</summary>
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

        /// <summary>Returns the settings of a difficulty, or null if there are none. The default values of this class then apply.</summary>
        public static DifficultyData? GetByName(DifficultyData[] entries, Difficulty difficulty) =>
            Array.Find(entries, entry => entry.difficulty == difficulty);

        /// <summary>Rounds a time limit to a whole number, up or down as <see cref="roundToFloor"/> says.</summary>
        /// <param name="value">The time limit divided by <see cref="durationMultiple"/>, for example 3.33 for 100 minutes and a multiple of 30.</param>
        public int RoundValue(float value) => IntMath.Truncate(roundToFloor ? MathF.Floor(value) : MathF.Ceiling(value));

        /// <summary>Returns the final time limit for a rounded one.</summary>
        public Duration AddExtraDuration(Duration duration)
        {
            var adapted = addExtraDuration ? duration + extraDuration : duration - extraDuration;
            return Duration.Max(minDuration, adapted);
        }
    }
}
