namespace Corvane;

/// <summary>The player's progress with an ad placement of type <typeparamref name="T"/>.</summary>
public abstract class AdvertisementProgress<T> : AdvertisementProgressBase where T : AdvertisementDataBase
{
    /// <summary>The placement's record, or null if its type has changed since the profile was loaded.</summary>
    public new T? Data => base.Data as T;
}

/// <summary>The player's progress with a placement of type <see cref="AdvertisementData"/>.</summary>
public sealed class AdvertisementProgress : AdvertisementProgress<AdvertisementData>;
