using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>A quest of an expedition. It consists of several goals and gives a reward when all of them are completed.</summary>
public class ENodeQuest : ExpeditionNode, IExpeditionItemProducer
{
    public ItemStack[] rewards = [];
    public ExpeditionNode[] subNodes = [];

    /// <summary>The character who gives the quest to the player.</summary>
    public CharacterData? character;

    public ScenarioData? startCutscene;
    public ScenarioData? completeCutscene;
    public ExpeditionItem? item;

    public override Type ProgressType => typeof(ENodeQuestProgress);
    public override int Total => subNodes.Length;

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    public override ExpeditionNode[] GetSubtasks() => subNodes;

    public IEnumerable<SceneIdRef> GetHintTargets() => [];

    public override AnalyticsEvent CreateCompleteEvent(Timestamp nodeStartTime) => AnalyticsEvent.ExpeditionQuestComplete(
        this, NextNumber, GetDuration(nodeStartTime), Inventory.InstanceReadonly.expeditionEnergy, Expeditions.GetEventDetails(owner));

    /// <summary>The number of completed quests in the expedition plus 1, for analytics.</summary>
    internal int NextNumber => (Expeditions.InstanceReadonly.progress[owner]?.CountCompletedQuests() ?? 0) + 1;
}

public sealed class ENodeQuestProgress : ExpeditionNodeProgress<ENodeQuest>
{
    public override int GetProgress()
    {
        int done = 0;
        foreach (var node in Data.subNodes)
            if (Expeditions.InstanceReadonly.IsNodeCompleted(node))
                done++;
        return done;
    }

    public override void Complete(ref bool completed)
    {
        var running = Promotions.InstanceReadonly.GetExpeditionEventProgress(Data.owner);
        string details = JsonSerializer.Serialize(new { expedition_guid = running?.AnalyticsGuid, stage = running?.CurrentStage, counter = Data.NextNumber });
        Inventory.Instance.Award(Data.rewards, checkStorage: false,
            new TransactionInfo(TransactionSource.ExpeditionQuestReward, Data.ItemId, Data.fileId, LocationType.Main, details));
    }
}
