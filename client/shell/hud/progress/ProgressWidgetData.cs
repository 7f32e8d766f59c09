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

/// <summary>The barn fills up. What still flies isn't in it.</summary>
public sealed class StorageLimitWidgetData : ProgressWidgetData
{
    public override ProgressType Type => ProgressType.Storage;

    public override int CurrentProgress => FakeInventory.Storage;

    public override int TotalProgress => Inventory.InstanceReadonly.storageLimit;

    public override bool Equals(ProgressWidgetData other) => other is StorageLimitWidgetData;
}
