using Corvane.Modules;

namespace Corvane;

// The stages, which the player completes one after another with points, and the perks that some of them give to owners of the golden pass.
// The main part of this class stores lastCompletedStage. The wallet stores the points.
public sealed partial class SeasonPassProgress
{
    /// <summary>The points that the player has collected since the last completed stage.</summary>
    public int CurrentStagePoints => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.pointsItem, 1));

    public bool IsLastStage => lastCompletedStage >= Stages.Length - 1;

    /// <summary>Returns the index of the last stage that the player would complete with this number of points.</summary>
    public int GetStageAtPoints(int points)
    {
        int stage = lastCompletedStage;
        while (stage + 1 < Stages.Length && points >= Stages[stage + 1].points)
            points -= Stages[++stage].points;
        return stage;
    }

    /// <summary>Returns the index of the last stage that the player would complete with the points of all quests whose tasks are done.</summary>
    public int GetAvailableStage()
    {
        int questPoints = GetReadyToCompleteQuests(GetQuestIds())
            .SelectMany(quest => quest.data.GetAwards(quest))
            .Where(award => award.itemId == data.pointsItem.itemId)
            .Sum(award => award.amount);
        return GetStageAtPoints(CurrentStagePoints + questPoints);
    }

    /// <summary>Returns whether the season has given the player a perk of this type.</summary>
    public bool IsPerkReceived(PerkType type) => type != PerkType.None && HasGoldenPass
        && receivedGoldAwardIndexes.Any(stage => Stages.ElementAtOrDefault(stage)?.goldenAward.PerkOrNone?.type == type);

    /// <summary>Completes all stages for which the player has enough points, and spends these points.</summary>
    /// <returns>Whether a stage was completed.</returns>
    internal bool TryUpdateStage()
    {
        int before = lastCompletedStage;
        while (Stages.At(lastCompletedStage + 1) is { } next && CurrentStagePoints >= next.points)
        {
            var info = new TransactionInfo(TransactionSource.SeasonPassStageFinish, data.itemId, lastCompletedStage);
            Inventory.Instance.Spend(ItemStack.SpecialItem(data.pointsItem, next.points), info);
            lastCompletedStage++;
        }
        return lastCompletedStage > before;
    }

    /// <summary>Activates the perks of all completed stages. Perks are the only awards that players don't have to collect.</summary>
    /// <returns>Whether a perk was activated.</returns>
    internal bool TryAwardPerks()
    {
        if (!HasGoldenPass)
            return false;
        bool any = false;
        for (int stage = 0; stage <= lastCompletedStage; stage++)
            any |= TryAwardPerk(stage);
        return any;
    }

    bool TryAwardPerk(int stage)
    {
        if (receivedGoldAwardIndexes.Contains(stage) || Stages[stage].goldenAward.PerkOrNone is not { } perk)
            return false;
        receivedGoldAwardIndexes.Add(stage);
        Perks.Instance.AddPerk(perk, data.itemId);
        AnalyticsEvent.SeasonPassGetPerk(perk.itemId, Perks.InstanceReadonly.GetState(perk)?.level ?? 0).ServerTrack();
        return true;
    }
}
