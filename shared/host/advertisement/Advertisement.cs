namespace Corvane.Modules;

/// <summary>When each rewarded video was last shown, and how often today.</summary>
public sealed partial class Advertisement : Module<Advertisement>
{
    public ItemCollection<AdvertisementDataBase, AdvertisementProgressBase> advertisements { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode) => advertisements ??= new();
}
