using Corvane.Modules;

namespace Corvane;

/// <summary>A task to hand over items, which are taken from the player when the quest is completed.</summary>
public class SpendResourcesStep : LevelDependencyQuestStep
{
    public ItemStack resources;

    public override bool CanForceReachTargetValue => false;

    public override float GetProgress(QuestStepProgress progress) => Inventory.InstanceReadonly.Count(resources);

    public override void CompleteStep(QuestStepProgress progress, bool force) =>
        Inventory.Instance.Spend(resources, new TransactionInfo(TransactionSource.QuestStepComplete, this));
}
