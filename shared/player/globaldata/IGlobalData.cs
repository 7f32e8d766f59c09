namespace Corvane;

/// <summary>A record with a value that all players share and that operators can change while the server runs.</summary>
public interface IGlobalData
{
    /// <summary>The id under which the value is stored.</summary>
    Guid BucketGuid { get; }

    IGlobal Global { get; }

    bool ShowInAdminMenu { get; }
}

public interface IGlobalData<out T> : IGlobalData
{
    /// <summary>The value. If operators change it, connected players keep the old value until their next login.</summary>
    T Data { get; }
}

/// <summary>The value of an <see cref="IGlobalData"/> record, which all players share.</summary>
public interface IGlobalDataInit
{
    /// <summary>Prepares the value for use. Called each time after the value has been loaded.</summary>
    void Init();
}

/// <summary>Finds the value of an <see cref="IGlobalData"/> record: the one that operators have stored, or the default.</summary>
public interface IGlobal
{
    /// <summary>Returns the value that applies until operators store another one.</summary>
    IGlobalDataInit? GetDefault();

    IGlobalDataInit? Deserialize(byte[] data);

    IGlobalDataInit? Data(ItemId owner);
}
