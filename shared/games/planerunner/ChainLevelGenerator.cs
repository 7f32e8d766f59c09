namespace Corvane;

/// <summary>Generates the tracks of the river race in a fixed order. The segments of each track are chosen at random.</summary>
public sealed class ChainLevelGenerator : PlaneLevelGenerator
{
    public LevelSettings[] levels = [];

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.Chain;

    public static bool PassRequirements(LevelSettings level, int playerStage) => level.requirements.All(requirement => requirement.IsMetBy(playerStage));

    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        var level = ChooseLevel(currentLevelIndex, playerStage, disableRequirements);
        var random = new MiniGameRng(seed);
        var used = new Dictionary<RunnerSegmentGroupConfig, HashSet<int>>();
        var sectors = new List<LevelSector>();
        foreach (var group in level.levelConfig.groups)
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

    /// <summary>Returns the first track whose <see cref="LevelSettings.requirements"/> the player meets. Begins at <paramref name="start"/>.</summary>
    LevelSettings ChooseLevel(int start, int playerStage, bool disableRequirements)
    {
        start = Math.Max(0, start);
        int tried = 0;
        while (true)
        {
            long index = (long)start + tried++;
            var level = levels[(int)(index % levels.Length)];
            bool pass = PassRequirements(level, playerStage);
            if (!pass && !disableRequirements && tried < levels.Length)
                continue;
            if (!pass)
                Logger.Current.LogError("Cannot find suitable level.");
            CurrentLevelIndex = (int)Math.Min(index, int.MaxValue);
            return level;
        }
    }

    public sealed class LevelSettings
    {
        public RunnerLevelConfig levelConfig = null!;

        /// <summary>The conditions for choosing this track. They depend on how many award stages the player has reached.</summary>
        public StageRequirementInfo[] requirements = [];
    }
}
