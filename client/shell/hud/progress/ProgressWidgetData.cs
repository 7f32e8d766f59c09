namespace Corvane.Gui.Shell;

/// <summary>The progress towards a goal, shown above all screens for a moment, for example after a reward. The barn's fill level counts as a goal.</summary>
public abstract class ProgressWidgetData
{
    public enum ProgressType
    {
        Storage = 0,
        Tale = 1,
        SeasonPass = 2,
    }

    /// <summary>The picture of the goal, or null to show only the icon of its type.</summary>
    public Sprite? ItemIcon { get; init; }

    public abstract ProgressType Type { get; }

    public abstract int CurrentProgress { get; }

    public abstract int TotalProgress { get; }

    public abstract bool Equals(ProgressWidgetData other);
}

/// <summary>The progress of a timed action in the current tale: how many of the required items the player has.</summary>
public sealed class TaleProgressWidgetData(ItemStack item) : ProgressWidgetData
{
    public override ProgressType Type => ProgressType.Tale;

    public override int CurrentProgress => Math.Max(0, FakeInventory.Item(item));

    public override int TotalProgress => item.amount;

    /// <summary>Returns the progress of the action that needs the smallest amount of an item, or null if no action needs the item.</summary>
    public static TaleProgressWidgetData? Find(ItemId item) =>
        Tales.InstanceReadonly.GetMinCostWithItem(item) is { exists: true } cost ? new(cost) { ItemIcon = cost.GetIconSprite() } : null;

    public override bool Equals(ProgressWidgetData other) => other is TaleProgressWidgetData tale && tale.Item.EqualsType(item);

    ItemStack Item => item;
}

/// <summary>The fill level of the barn, without goods that are still flying there.</summary>
public sealed class StorageLimitWidgetData : ProgressWidgetData
{
    public override ProgressType Type => ProgressType.Storage;

    public override int CurrentProgress => FakeInventory.Storage;

    public override int TotalProgress => Inventory.InstanceReadonly.storageLimit;

    public override bool Equals(ProgressWidgetData other) => other is StorageLimitWidgetData;
}
