namespace Corvane;

/// <summary>Generates the tracks of the river race in a fixed order. The segments of each track are chosen at random.</summary>
/// <remarks>After the last track, the first one follows again. The index of the track keeps growing, so it can be higher than the number of tracks.</remarks>
public sealed class ChainLevelGenerator : PlaneLevelGenerator
{
    public LevelSettings[] levels = [];

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.Chain;

    public static bool PassRequirements(LevelSettings level, int playerStage) => level.requirements.All(requirement => requirement.IsMetBy(playerStage));

    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        // Uses long numbers because the search can go beyond the highest int if a player's index is very high.
        long levelIndex = FindLevel(Math.Max(0, currentLevelIndex), playerStage, disableRequirements);
        CurrentLevelIndex = (int)Math.Min(levelIndex, int.MaxValue);
        var random = new MiniGameRng(seed);
        // Each segment of a group appears only once on a track.
        var used = new Dictionary<RunnerSegmentGroupConfig, HashSet<int>>();
        var sectors = new List<LevelSector>();
        foreach (var group in GetLevel(levelIndex).levelConfig.groups)
        {
            // The order of these random numbers must not change, because that would change all tracks.
            float speed = random.Range(group.Speed.min, group.Speed.max);
            if (!used.TryGetValue(group, out var usedIndices))
                used[group] = usedIndices = [];
            int index = random.To(group.elements.Length, usedIndices);
            usedIndices.Add(index);
            var segment = group.elements[index];
            sectors.AddRange(GetSectors(segment, group.name, (int)segment.FileId, speed));
        }
        return sectors;
    }

    /// <summary>Returns the index of the first track whose <see cref="LevelSettings.requirements"/> the player meets.</summary>
    /// <remarks>If the player doesn't meet those of any track, logs an error and returns the index of the track that was tried last.</remarks>
    /// <param name="start">The index of the first track to try.</param>
    /// <param name="playerStage">The number of award stages that the player has reached.</param>
    /// <param name="disableRequirements">Whether to try only the first track, and to return it in any case. An error is still logged if it fails.</param>
    long FindLevel(int start, int playerStage, bool disableRequirements)
    {
        long last = disableRequirements ? start : (long)start + levels.Length - 1;
        for (long index = start; ; index++)
        {
            if (PassRequirements(GetLevel(index), playerStage))
                return index;
            if (index < last)
                continue;
            Logger.Current.LogError("Cannot find suitable level.");
            return index;
        }
    }

    LevelSettings GetLevel(long index) => levels[(int)(index % levels.Length)];

    public sealed class LevelSettings
    {
        public RunnerLevelConfig levelConfig = null!;

        /// <summary>The conditions for choosing this track. They depend on how many award stages the player has reached.</summary>
        public StageRequirementInfo[] requirements = [];
    }
}
