namespace Corvane;

/// <summary>
/// A configuration item with a value that belongs to no single player, and that operators change while the game runs.
/// </summary>
public interface IGlobalData
{
    /// <summary>Names the value in the service that stores it.</summary>
    Guid BucketGuid { get; }

    IGlobal Global { get; }

    bool ShowInAdminMenu { get; }
}

public interface IGlobalData<out T> : IGlobalData
{
    /// <summary>The value as it is now.</summary>
    T Data { get; }
}

/// <summary>A value of global data.</summary>
public interface IGlobalDataInit
{
    /// <summary>Runs each time the value is read in or taken over.</summary>
    void Init();
}

/// <summary>How a configuration item declares its global data.</summary>
public interface IGlobal
{
    /// <summary>Holds until somebody stores another value.</summary>
    IGlobalDataInit? GetDefault();

    IGlobalDataInit? Deserialize(byte[] data);

    IGlobalDataInit? Data(ItemId owner);
}
