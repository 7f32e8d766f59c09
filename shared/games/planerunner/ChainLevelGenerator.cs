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
        int start = Math.Max(0, currentLevelIndex);
        int skipped = CountSkippedLevels(start, playerStage, disableRequirements);
        CurrentLevelIndex = WalletMath.Add(start, skipped); // After a victory, the next race continues from here.
        var random = new MiniGameRng(seed);
        // Each segment of a group appears only once on a track.
        var used = new Dictionary<RunnerSegmentGroupConfig, HashSet<int>>();
        var sectors = new List<LevelSector>();
        foreach (var group in GetLevel(start, skipped).levelConfig.groups)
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

    /// <summary>Returns how many tracks must be skipped until one comes whose <see cref="LevelSettings.requirements"/> the player meets.</summary>
    /// <remarks>If the player doesn't meet those of any track, logs an error and stops at the track that was tried last.</remarks>
    /// <param name="start">The index of the first track to try.</param>
    /// <param name="playerStage">The number of award stages that the player has reached.</param>
    /// <param name="disableRequirements">Whether to try only the first track, and to use it in any case. An error is still logged if it fails.</param>
    int CountSkippedLevels(int start, int playerStage, bool disableRequirements)
    {
        int tries = disableRequirements ? 1 : levels.Length;
        for (int skipped = 0; skipped < tries; skipped++)
            if (PassRequirements(GetLevel(start, skipped), playerStage))
                return skipped;
        Logger.Current.LogError("Cannot find suitable level.");
        return tries - 1;
    }

    // The first modulo prevents an overflow if a damaged profile contains a very high index.
    LevelSettings GetLevel(int start, int skipped) => levels[(start % levels.Length + skipped) % levels.Length];

    public sealed class LevelSettings
    {
        public RunnerLevelConfig levelConfig = null!;

        /// <summary>The conditions for choosing this track. They depend on how many award stages the player has reached.</summary>
        public StageRequirementInfo[] requirements = [];
    }
}
