using AwardInfo = Corvane.SeasonPassProgress.SearchAwardData;

namespace Corvane;

// Chooses the award that the display stand on the season's screen advertises.
public static partial class SeasonPassProgressExtension
{
    /// <summary>Returns the award for the display stand, or null if none is left.</summary>
    /// <remarks>Prefers the golden awards that the season's record marks for the stand. Decorations for the farm come after them.</remarks>
    public static AwardInfo? GetStandAward(this SeasonPassProgress progress)
    {
        AwardInfo[] golden = FindAwards(GetGoldenStandAward), decors = FindAwards(GetAnyFarmDecor);
        if (FindNext(golden) is { } nextGolden)
            return nextGolden;

        // The player has completed the stages of all golden awards. Awards of completed stages stay on the stand until they are collected.
        var lastGolden = golden.LastOrDefault();
        var decor = FindNext(decors) ?? decors.LastOrDefault();
        if (CanShowLastGoldenReward(progress, lastGolden, decor))
            return lastGolden;
        return CanShowFarmDecor(progress, decor) ? decor : null;

        // Returns the awards of all stages for which the method returns one.
        AwardInfo[] FindAwards(Func<SeasonPassProgress, int, AwardInfo?> getAward) =>
            [.. Enumerable.Range(0, progress.data.awardsData.awards.Length).Select(stage => getAward(progress, stage)).OfType<AwardInfo>()];

        // Returns the first award whose stage the player hasn't completed yet.
        AwardInfo? FindNext(AwardInfo[] awards) => Array.Find(awards, award => award.index > progress.lastCompletedStage);
    }

    /// <summary>Returns whether the stand still shows the last golden award. A decoration of a later stage replaces it.</summary>
    static bool CanShowLastGoldenReward(SeasonPassProgress progress, AwardInfo? golden, AwardInfo? decor) =>
        golden != null && CanStillGet(progress, golden) && !(decor?.index > golden.index);

    static bool CanShowFarmDecor(SeasonPassProgress progress, AwardInfo? decor) => decor != null && CanStillGet(progress, decor);

    /// <summary>Returns the golden award of a stage if it is a decoration or skin for the stand. Null if the player gets diamonds instead.</summary>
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
