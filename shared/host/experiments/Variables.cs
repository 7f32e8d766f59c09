namespace Corvane.Modules;

/// <summary>Small marks of what the player has been shown and what waits to be collected.</summary>
[ModuleVersion(1)]
public sealed partial class Variables : Module<Variables>
{
    /// <summary>For each farm entity in the shop, its limit when the player was last shown the offer.</summary>
    public ItemCollection<GameItem, int> shopNotifies { get; internal set; } = new();

    /// <summary>Avatars received and not looked at yet.</summary>
    public List<ItemId> newAvatars { get; internal set; } = [];

    /// <summary>Gifts of the player's store that wait, as indexes into the global settings.</summary>
    public OrderedHashSet<int> storeRewardIndexes { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        shopNotifies ??= new();
        newAvatars ??= [];
        storeRewardIndexes ??= new();
    }
}
