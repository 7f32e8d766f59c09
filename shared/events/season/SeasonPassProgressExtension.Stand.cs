using AwardInfo = Corvane.SeasonPassProgress.SearchAwardData;

namespace Corvane;

// The award that the display stand on the season's screen advertises. The choice, in this order:
// 1. The next golden award that the season's record marks for the stand.
// 2. After the last of them: that last award, if the player can still collect it and no farm decoration belongs to a later stage.
// 3. The next farm decoration or, after the last of them, that last one, if the player can still collect it.
// "Next" means the first award whose stage the player hasn't completed yet.
public static partial class SeasonPassProgressExtension
{
    /// <summary>Returns the award for the display stand, or null if none is left.</summary>
    public static AwardInfo? GetStandAward(this SeasonPassProgress progress)
    {
        var golden = FindNextOrLast(GetGoldenStandAward);
        if (golden is not null && IsAhead(golden))
            return golden;

        var decor = FindNextOrLast(GetAnyFarmDecor);
        bool isDecorLater = golden is not null && decor is not null && decor.index > golden.index;
        if (golden is not null && !isDecorLater && CanStillGet(progress, golden))
            return golden;
        return decor is not null && CanStillGet(progress, decor) ? decor : null;

        AwardInfo? FindNextOrLast(Func<SeasonPassProgress, int, AwardInfo?> getAward)
        {
            int stages = progress.data.awardsData.awards.Length;
            AwardInfo[] awards = [.. Enumerable.Range(0, stages).Select(stage => getAward(progress, stage)).OfType<AwardInfo>()];
            return Array.Find(awards, IsAhead) ?? awards.LastOrDefault();
        }

        bool IsAhead(AwardInfo award) => award.index > progress.lastCompletedStage;
    }

    /// <summary>Returns the golden award of a stage if the stand may show it and the player doesn't get diamonds instead. Otherwise null.</summary>
    static AwardInfo? GetGoldenStandAward(SeasonPassProgress progress, int stage)
    {
        var golden = progress.data.awardsData.awards[stage].goldenAward;
        if (golden is not { isPerk: false, stand.enabled: true, award.ConfigAward.stackType: StackType.FarmDecor or StackType.CitySlotSkin })
            return null;
        var actual = golden.award.GetActualAward(stage, isGolden: true, out bool compensation);
        return compensation ? null : new(actual, stage, isGolden: true);
    }

    /// <summary>Returns the farm decoration of a stage, or null. If it gives two, prefers one that the player can still get, then the golden one.</summary>
    /// <remarks>Players can own several copies of a decoration, so it isn't replaced by diamonds like a skin.</remarks>
    static AwardInfo? GetAnyFarmDecor(SeasonPassProgress progress, int stage)
    {
        var pack = progress.data.awardsData.awards[stage];
        AwardInfo[] awards = [new(pack.goldenAward.award.ConfigAward, stage, isGolden: true), new(pack.award.ConfigAward, stage, isGolden: false)];
        var decors = Array.FindAll(awards, award => award.stack.stackType == StackType.FarmDecor && !(award.isGolden && pack.goldenAward.isPerk));
        return Array.Find(decors, decor => CanStillGet(progress, decor)) ?? decors.FirstOrDefault();
    }

    /// <summary>Returns whether the player has received neither the award nor diamonds for it.</summary>
    static bool CanStillGet(SeasonPassProgress progress, AwardInfo award) =>
        !progress.IsReceived(award.index, award.isGolden) && !progress.compensatedAwards.Contains((award.index, award.isGolden));
}
