namespace Corvane;

/// <summary>A record with a value that all players share and that operators can change while the server runs.</summary>
public interface IGlobalData
{
    /// <summary>The id under which the service stores the value.</summary>
    Guid BucketGuid { get; }

    IGlobal Global { get; }

    bool ShowInAdminMenu { get; }
}

public interface IGlobalData<out T> : IGlobalData
{
    /// <summary>The value that applied at the player's login. If the current thread has no profile, the current value.</summary>
    T Data { get; }
}

/// <summary>A value that all players share.</summary>
public interface IGlobalDataInit
{
    /// <summary>Called each time after the value has been loaded.</summary>
    void Init();
}

/// <summary>The declaration of a record's global data.</summary>
public interface IGlobal
{
    /// <summary>Returns the value that applies until operators store another one.</summary>
    IGlobalDataInit? GetDefault();

    IGlobalDataInit? Deserialize(byte[] data);

    IGlobalDataInit? Data(ItemId owner);
}
