using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>A goal that something on its way brings nearer.</summary>
public abstract class ProgressWidgetData
{
    public enum ProgressType
    {
        /// <summary>How full the barn is.</summary>
        Storage = 0,
        Tale = 1,
        SeasonPass = 2,
    }

    /// <summary>What it is about. Null where the kind says it all.</summary>
    public Sprite? ItemIcon { get; init; }

    public abstract ProgressType Type { get; }

    public abstract int CurrentProgress { get; }

    public abstract int TotalProgress { get; }

    /// <summary>Both stand for the same goal.</summary>
    public abstract bool Equals(ProgressWidgetData other);
}

/// <summary>A task of the running tale asks for it.</summary>
/// <param name="item">With the amount that is wanted.</param>
public sealed class TaleProgressWidgetData(ItemStack item) : ProgressWidgetData
{
    public override ProgressType Type => ProgressType.Tale;

    public override int CurrentProgress => Math.Max(0, FakeInventory.Item(item));

    public override int TotalProgress => item.amount;

    public override bool Equals(ProgressWidgetData other) => other is TaleProgressWidgetData tale && tale.Item.EqualsType(item);

    ItemStack Item => item;
}

/// <summary>The barn fills up. What still flies isn't in it.</summary>
public sealed class StorageLimitWidgetData : ProgressWidgetData
{
    public override ProgressType Type => ProgressType.Storage;

    public override int CurrentProgress => FakeInventory.Storage;

    public override int TotalProgress => Inventory.InstanceReadonly.storageLimit;

    public override bool Equals(ProgressWidgetData other) => other is StorageLimitWidgetData;
}
