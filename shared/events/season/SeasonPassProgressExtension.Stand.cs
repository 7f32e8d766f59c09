using AwardInfo = Corvane.SeasonPassProgress.SearchAwardData;

namespace Corvane;

// Chooses the award that the display stand on the season's screen advertises.
public static partial class SeasonPassProgressExtension
{
    /// <summary>Returns the award for the display stand, or null if none is left.</summary>
    /// <remarks>
    /// Chooses the first of these that exists:
    /// 1. the next golden award that the season's record marks for the stand;
    /// 2. the last of these golden awards, until the player collects it or a later stage has a farm decoration;
    /// 3. the next farm decoration, or the last one until the player collects it.
    /// </remarks>
    public static AwardInfo? GetStandAward(this SeasonPassProgress progress)
    {
        var goldenAwards = FindAwards(progress, GetGoldenStandAward);
        if (FindNext(progress, goldenAwards) is { } nextGolden)
            return nextGolden;

        var lastGolden = goldenAwards.LastOrDefault();
        var decors = FindAwards(progress, GetAnyFarmDecor);
        var decor = FindNext(progress, decors) ?? decors.LastOrDefault();
        if (CanShowLastGoldenReward(progress, lastGolden, decor))
            return lastGolden;
        return CanShowFarmDecor(progress, decor) ? decor : null;
    }

    /// <summary>Returns the awards that are suitable for the stand, in the order of their stages.</summary>
    /// <param name="progress">The player's progress in the season.</param>
    /// <param name="getAward">Returns the award of a stage that is suitable for the stand, or null.</param>
    static AwardInfo[] FindAwards(SeasonPassProgress progress, Func<SeasonPassProgress, int, AwardInfo?> getAward)
    {
        int stageCount = progress.data.awardsData.awards.Length;
        return [.. Enumerable.Range(0, stageCount).Select(stage => getAward(progress, stage)).OfType<AwardInfo>()];
    }

    /// <summary>Returns the first award whose stage the player hasn't completed yet, or null if all of their stages are completed.</summary>
    static AwardInfo? FindNext(SeasonPassProgress progress, AwardInfo[] awards) =>
        Array.Find(awards, award => award.index > progress.lastCompletedStage);

    /// <summary>Returns whether the stand still shows the last golden award, whose stage is completed. A decoration of a later stage replaces it.</summary>
    static bool CanShowLastGoldenReward(SeasonPassProgress progress, AwardInfo? lastGolden, AwardInfo? decor)
    {
        if (lastGolden == null || !CanStillGet(progress, lastGolden))
            return false;
        return decor == null || decor.index <= lastGolden.index;
    }

    static bool CanShowFarmDecor(SeasonPassProgress progress, AwardInfo? decor) => decor != null && CanStillGet(progress, decor);

    /// <summary>Returns the golden award of a stage if it is marked for the stand, and is a farm decoration or a skin for the town. Otherwise null.</summary>
    static AwardInfo? GetGoldenStandAward(SeasonPassProgress progress, int stage)
    {
        var golden = progress.data.awardsData.awards[stage].goldenAward;
        if (golden.isPerk || !golden.stand.enabled)
            return null;
        // If the player already owns the skin, this describes the diamonds that replace it. They aren't worth advertising.
        var award = progress.Describe(stage, isGolden: true);
        return award.stack.stackType is StackType.FarmDecor or StackType.CitySlotSkin ? award : null;
    }

    /// <summary>Returns a farm decoration that the stage gives, as normal or golden award, or null. It doesn't need a mark for the stand.</summary>
    /// <remarks>If both awards are decorations, prefers one that the player can still get, then the golden one.</remarks>
    static AwardInfo? GetAnyFarmDecor(SeasonPassProgress progress, int stage)
    {
        var pack = progress.data.awardsData.awards[stage];
        // Unlike a skin, a decoration isn't replaced by diamonds if the player already has it. So the configured award is the actual one.
        var golden = new AwardInfo(pack.goldenAward.award.ConfigAward, stage, isGolden: true);
        var normal = new AwardInfo(pack.award.ConfigAward, stage, isGolden: false);
        AwardInfo[] awards = pack.goldenAward.isPerk ? [normal] : [golden, normal];
        var decors = Array.FindAll(awards, award => award.stack.stackType == StackType.FarmDecor);
        return Array.Find(decors, decor => CanStillGet(progress, decor)) ?? decors.FirstOrDefault();
    }

    /// <summary>Returns whether the player has received neither the award nor diamonds for it.</summary>
    static bool CanStillGet(SeasonPassProgress progress, AwardInfo award) =>
        !progress.IsReceived(award.index, award.isGolden) && !progress.compensatedAwards.Contains((award.index, award.isGolden));
}
