namespace Corvane.Gui.Shell;

/// <summary>A goal whose progress appears above all screens for a moment, for example after a reward. The barn's fill level counts as a goal.</summary>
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

    /// <summary>The progress at this moment. Items that are still flying to their counter aren't included, except in the season's tasks.</summary>
    public abstract int CurrentProgress { get; }

    /// <summary>The progress at which the goal is reached.</summary>
    public abstract int TotalProgress { get; }

    /// <summary>Returns whether both are about the same goal, whatever its progress is.</summary>
    public abstract bool Equals(ProgressWidgetData other);
}

/// <summary>The goal of a timed action in the current tale: the player needs a certain number of an item.</summary>
public sealed class TaleProgressWidgetData(ItemStack item) : ProgressWidgetData
{
    readonly ItemStack _item = item;

    public override ProgressType Type => ProgressType.Tale;

    public override int CurrentProgress => Math.Max(0, FakeInventory.Item(_item));

    public override int TotalProgress => _item.amount;

    /// <summary>Returns the progress of the action that needs the smallest amount of an item, or null if no action needs the item.</summary>
    public static TaleProgressWidgetData? Find(ItemId item) =>
        Tales.InstanceReadonly.GetMinCostWithItem(item) is { exists: true } cost ? new(cost) { ItemIcon = cost.GetIconSprite() } : null;

    public override bool Equals(ProgressWidgetData other) => other is TaleProgressWidgetData tale && tale._item.EqualsType(_item);
}

/// <summary>The fill level of the barn.</summary>
public sealed class StorageLimitWidgetData : ProgressWidgetData
{
    public override ProgressType Type => ProgressType.Storage;

    public override int CurrentProgress => FakeInventory.Storage;

    public override int TotalProgress => Inventory.InstanceReadonly.storageLimit;

    public override bool Equals(ProgressWidgetData other) => other is StorageLimitWidgetData;
}
