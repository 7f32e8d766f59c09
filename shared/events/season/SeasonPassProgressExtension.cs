namespace Corvane;

/// <summary>Methods that search the awards of a season.</summary>
public static class SeasonPassProgressExtension
{
    public static IEnumerable<SeasonPassProgress.SearchAwardData> GetAwardsByType(this SeasonPassProgress progress, StackType awardType, bool isNotReceived)
    {
        var stages = progress.data.awardsData.awards;
        for (int stage = 0; stage < stages.Length; stage++)
            for (int side = 0; side < 2; side++)
            {
                bool isGolden = side == 1;
                if (isGolden && stages[stage].goldenAward.isPerk || isNotReceived && progress.IsReceived(stage, isGolden))
                    continue;
                if (progress.Describe(stage, isGolden) is var award && award.stack.stackType == awardType)
                    yield return award;
            }
    }

    public static IEnumerable<SeasonPassProgress.SearchAwardData> GetNotReceivedAwardsByType(this SeasonPassProgress progress, StackType awardType) =>
        progress.GetAwardsByType(awardType, isNotReceived: true);

    public static IEnumerable<SeasonPassProgress.SearchAwardData> GetAvailableAwardsByType(this SeasonPassProgress progress, StackType awardType) =>
        progress.GetAwardsByType(awardType, isNotReceived: false);

    /// <summary>Returns the first award with the same item as the stack, in any amount. Null if there is none.</summary>
    public static SeasonPassProgress.SearchAwardData? GetAvailableAward(this SeasonPassProgress progress, ItemStack stack) =>
        progress.GetAvailableAwardsByType(stack.stackType).FirstOrDefault(award => award.stack == stack);

    /// <summary>Returns the award for the display stand on the season's screen: an important golden award or a farm decoration. Null if none is left.</summary>
    public static SeasonPassProgress.SearchAwardData? GetStandAward(this SeasonPassProgress progress)
    {
        var stages = progress.data.awardsData.awards;
        SeasonPassProgress.SearchAwardData? decor = null, great = null;
        for (int stage = 0; stage < stages.Length; stage++)
        {
            if (decor is null || decor.index <= progress.lastCompletedStage)
                decor = GetAnyFarmDecor(progress, stages[stage], stage) ?? decor;

            var golden = stages[stage].goldenAward;
            if (golden is not { isPerk: false, stand.enabled: true, award.ConfigAward.stackType: StackType.FarmDecor or StackType.CitySlotSkin })
                continue;
            var actual = golden.award.GetActualAward(stage, isGolden: true, out bool compensation);
            if (compensation)
                continue;
            great = new(actual, stage, isGolden: true);
            if (stage > progress.lastCompletedStage)
                return great;
        }
        if (great is not null && !progress.IsReceived(great.index, isGolden: true) && (decor is null || great.index >= decor.index))
            return great;
        return decor is not null && !progress.IsReceived(decor.index, decor.isGolden) ? decor : null;
    }

    /// <summary>Returns the farm decoration of a stage, or null. If it gives two, prefers one that the player hasn't received, then the golden one.</summary>
    static SeasonPassProgress.SearchAwardData? GetAnyFarmDecor(SeasonPassProgress progress, SeasonPassAwardData.AwardPack pack, int stage)
    {
        bool[] sides = [.. new[] { true, false }.Where(isGolden =>
            !(isGolden && pack.goldenAward.isPerk) && pack.Get(isGolden).ConfigAward.stackType == StackType.FarmDecor)];
        if (sides.Length == 0)
            return null;
        int open = Array.FindIndex(sides, isGolden => !progress.IsReceived(stage, isGolden) && !progress.compensatedAwards.Contains((stage, isGolden)));
        bool side = sides[Math.Max(open, 0)];
        return new(pack.Get(side).ConfigAward, stage, side);
    }
}
