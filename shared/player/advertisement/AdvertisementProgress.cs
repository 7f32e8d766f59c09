namespace Corvane;

/// <summary>Progress with a placement whose configuration is a <typeparamref name="T"/>.</summary>
public abstract class AdvertisementProgress<T> : AdvertisementProgressBase where T : AdvertisementDataBase
{
    /// <summary>None when the configuration has become another kind.</summary>
    public new T? Data => base.Data as T;
}

/// <summary>Progress with an ordinary placement.</summary>
public sealed class AdvertisementProgress : AdvertisementProgress<AdvertisementData>;
