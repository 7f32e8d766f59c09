namespace Corvane.Modules;

/// <summary>The player's tales: the progress of the running tale, and a list of the completed ones.</summary>
/// <remarks>
/// Only one tale runs at a time. Several of its actions can be available at once. The player receives the reward items for completed
/// actions later, when a screen can show them and sends <see cref="UpdateActions"/>.
/// Most actions are paid ("default") ones. Timed actions ("timepress") bring further rewards, but expire at a deadline. Players who have missed too many
/// of them get a last chance near the end of the tale: a timed action that they can repeat until they have enough for the last chest.
/// </remarks>
[ModuleVersion(1)]
public sealed partial class Tales : Module<Tales>, IModuleValidate
{
    /// <summary>The progress of the running tale, or null if no tale is running.</summary>
    public TaleProgress? progress { get; internal set; }

    /// <summary>The tales that were completed or skipped, the oldest first.</summary>
    public List<TaleData> completed { get; internal set; } = [];

    /// <summary>Marks a tale as completed, unless the player has started it.</summary>
    public void SkipTale(TaleData tale)
    {
        if (GetState(tale) == TaleState.NotStarted)
            completed.Add(tale);
    }

    /// <summary>Ends the running tale. The player receives the chests that are still due, and loses the items that counted the tale's progress.</summary>
    public void CompleteTale(TransactionInfo info)
    {
        if (progress is not { } tale)
            return;
        tale.ClaimActionRewards();
        tale.ClaimRewards(new(TransactionSource.TaleProgress, tale.id.itemId), openChest: false);
        Inventory.Instance.SpendAll(ItemStack.SpecialItem(tale.id.rewardItem!, 1), info);
        completed.Add(tale.id);
        progress = null;
    }

    /// <summary>Completes actions without their costs. Used by developers.</summary>
    public void ForceCompleteTaleAction(List<TaleActionData> actions)
    {
        if (progress is not { } tale)
            return;
        TransactionInfo info = TransactionSource.Cheat;
        foreach (var action in actions)
            if (!tale.IsFinished(action))
                tale.ForceComplete(action, info);
        tale.ClaimRewards(info, openChest: true);
        if (tale.CanComplete)
            CompleteTale(info);
    }

    public override void Deserialize(SerializeMode mode)
    {
        completed ??= [];
        completed.RemoveAll(tale => tale is null);
        if (progress is not { } tale)
            return;
        // A tale that no longer exists, or that is already completed, would prevent all others from starting.
        bool isBroken = tale.id is null or { costItem: null } or { rewardItem: null };
        if (isBroken || completed.Contains(tale.id!))
            progress = null;
        else
            tale.Repair();
    }
}
