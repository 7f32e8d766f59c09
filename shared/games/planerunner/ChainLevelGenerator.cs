namespace Corvane;

/// <summary>Generates the tracks of the river race in a fixed order. The segments of each track are chosen at random.</summary>
/// <remarks>
/// After the last track, the first one follows again. The index of the track keeps growing, so it can be higher than the number of tracks.
/// </remarks>
public sealed class ChainLevelGenerator : PlaneLevelGenerator
{
    /// <summary>The tracks in their order. There must be at least one.</summary>
    public LevelSettings[] levels = [];

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.Chain;

    /// <summary>Returns whether the track is meant for players who have reached this number of award stages.</summary>
    public static bool PassRequirements(LevelSettings level, int playerStage) => level.requirements.All(requirement => requirement.IsMetBy(playerStage));

    /// <summary>Creates the rows of the player's next track, and sets <see cref="PlaneLevelGenerator.CurrentLevelIndex"/> to its index.</summary>
    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        int start = Math.Max(0, currentLevelIndex);
        // If the requirements are disabled, no track is skipped. The log still says if the track isn't meant for the player.
        int mostSkipped = disableRequirements ? 0 : levels.Length - 1;
        int skipped = CountSkippedLevels(start, mostSkipped, playerStage);
        // Doesn't overflow, even if a damaged profile contains a very high index.
        CurrentLevelIndex = WalletMath.Add(start, skipped);
        return CreateTrack(GetLevel(start, skipped).levelConfig, new MiniGameRng(seed));
    }

    /// <summary>Creates the rows of a track. If it contains a group several times, each time with another segment of the group.</summary>
    static List<LevelSector> CreateTrack(RunnerLevelConfig track, MiniGameRng random)
    {
        var sectors = new List<LevelSector>();
        var usedSegments = track.groups.Distinct().ToDictionary(group => group, _ => new HashSet<int>());
        foreach (var group in track.groups)
        {
            // First the speed, then the segment: another order of the random numbers would change all tracks.
            float speed = random.Range(group.Speed.min, group.Speed.max);
            int index = random.To(group.elements.Length, usedSegments[group]);
            usedSegments[group].Add(index);
            var segment = group.elements[index];
            sectors.AddRange(GetSectors(segment, group.name, (int)segment.FileId, speed));
        }
        return sectors;
    }

    /// <summary>Returns how many tracks must be skipped to get to one that is meant for the player.</summary>
    /// <param name="start">The index of the first track to try.</param>
    /// <param name="mostSkipped">The maximum result. If no track up to there is meant for the player, logs an error and returns this number.</param>
    /// <param name="playerStage">The number of award stages that the player has reached.</param>
    int CountSkippedLevels(int start, int mostSkipped, int playerStage)
    {
        for (int skipped = 0; skipped <= mostSkipped; skipped++)
            if (PassRequirements(GetLevel(start, skipped), playerStage))
                return skipped;
        Logger.Current.LogError("Cannot find suitable level.");
        return mostSkipped;
    }

    // The first modulo prevents an overflow, like the sum above.
    LevelSettings GetLevel(int start, int skipped) => levels[(start % levels.Length + skipped) % levels.Length];

    /// <summary>A track, and the players for whom it is meant.</summary>
    public sealed class LevelSettings
    {
        public RunnerLevelConfig levelConfig = null!;

        /// <summary>The conditions for the number of award stages that the player has reached. All of them must be met.</summary>
        public StageRequirementInfo[] requirements = [];
    }
}
