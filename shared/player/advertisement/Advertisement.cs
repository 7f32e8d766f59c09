namespace Corvane.Modules;

/// <summary>When and how often the player has watched the rewarded videos of each placement.</summary>
public sealed partial class Advertisement : Module<Advertisement>
{
    public ItemCollection<AdvertisementDataBase, AdvertisementProgressBase> advertisements { get; internal set; } = new();

    /// <summary>How often the player has received the reward of each video placement today, for analytics.</summary>
    public IEnumerable<AdvPlacementInfo> PlacementInfos =>
        advertisements.Values.Where(progress => !progress.IsDayChanged).Select(progress => progress.GetPlacementInfo());

    public int TodayShowedCount => PlacementInfos.Sum(info => info.viewed);

    public bool IsAvailable(AdvertisementDataBase data) =>
        data.IsEnabled && (GetProgress(data)?.IsAvailable ?? data.GetRewardData() != null);

    public AdvertisementProgressBase? GetProgress(AdvertisementDataBase data) => advertisements[data];

    public AdvertisementProgressBase GetOrAddProgress(AdvertisementDataBase data)
    {
        if (GetProgress(data) is { } known)
            return known;
        var progress = (AdvertisementProgressBase)Activator.CreateInstance(data.ProgressType)!;
        progress.OnCreate(data);
        return advertisements[data] = progress;
    }

    public override void Deserialize(SerializeMode mode) => advertisements ??= new();
}
