using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>Takes the costs of an <see cref="ENodeNeedResources"/> goal from the player and gives its rewards. Describes both for analytics.</summary>
sealed class NeedResourcesPayments(ENodeNeedResources goal)
{
    public void Spend(ENodeResourceStep step) =>
        Inventory.Instance.Spend(step.resources, Info(TransactionSource.ExpeditionSpendResource, DescribePayment()));

    /// <summary>Takes the diamonds for finishing a step at once. Fails the request if they are too few.</summary>
    public void SpendForSpeedup(Timestamp finishTime, int cash)
    {
        var info = Info(TransactionSource.ExpeditionCraftSpeedUp, DescribePayment());
        if (!SharedUtils.TrySpeedup(finishTime, cash, info, SpeedupType.Expedition))
            RequestBase.Fail("Invalid speedup", goal.ItemId, goal.fileId);
    }

    /// <summary>Gives the rewards of a step several times, for several equal steps.</summary>
    public void Award(ENodeResourceStep step, int times)
    {
        var rewards = Enumerable.Repeat(step.rewards, times).SelectMany(stacks => stacks);
        var source = goal.logic == NeedResourcesLogic.Craft ? TransactionSource.ExpeditionCraftComplete : TransactionSource.ExpeditionBuildReward;
        Inventory.Instance.Award(rewards, checkStorage: false, Info(source, Expeditions.GetEventDetails(goal.owner)));
    }

    TransactionInfo Info(TransactionSource source, string? details) => new(source, goal.ItemId, goal.fileId, LocationType.Main, details);

    /// <summary>Returns the details that analytics record for payments, as a JSON object.</summary>
    string DescribePayment()
    {
        var running = Promotions.InstanceReadonly.GetExpeditionEventProgress(goal.owner);
        return JsonSerializer.Serialize(new { expedition_guid = running?.AnalyticsGuid, stage = running?.CurrentStage, title = goal.caption.ToString() });
    }
}
